#pragma once

#include "engine/ui/RecyclingList.h"

#include <vector>

namespace engine {
class Image;
class Label;
class Sprite;
} // namespace engine

namespace showcase {

/// One postcard of the album.
class PostcardCell : public engine::ListCell {
public:
    static void Describe(engine::Type<PostcardCell>& type);

    void Show(const engine::Ref<engine::Sprite>& postcard, const std::string& place, int number);

private:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> title, detail;
};

/// Ten thousand postcards in a list that only ever has a handful of cells: those in
/// sight. It answers the list's three questions and nothing else.
class Album : public engine::Component, public engine::ListSource {
public:
    static void Describe(engine::Type<Album>& type);

    int CellCount(engine::RecyclingList&) override { return postcards.empty() ? 0 : count; }
    float CellHeight(engine::RecyclingList&, int) override { return cellHeight; }
    engine::Ref<engine::ListCell> CellFor(engine::RecyclingList& list, int index) override;

    void OnStart() override;

private:
    engine::Ref<engine::Template> cell;
    std::vector<engine::Ref<engine::Sprite>> postcards;
    std::vector<std::string> places; ///< keys of their names, in the same order
    int count = 10000;
    float cellHeight = 172;
};

} // namespace showcase
