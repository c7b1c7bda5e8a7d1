#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Actions.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class SkeletonGraphic;
class SkeletonTrack;
} // namespace engine

namespace vistoro {

/// One movement of a figure, and what happens once it has ended.
struct SpineItem {
    static void Describe(engine::Type<SpineItem>& type);

    std::string AnimName;
    bool IsLoop = false; ///< matters for the last one, which goes on; the others play once
    engine::Actions CallBack;
};

/// Lets a figure play its movements one after another: a chest wobbles, opens, and glows.
class SpineSequence : public engine::Component {
public:
    static void Describe(engine::Type<SpineSequence>& type);

    /// Back to the first movement, in this skin; an empty name keeps the template's.
    void Init(const std::string& skin);
    void PlaySequence();
    void ResetToSetupPos(); ///< stands at rest

    std::vector<SpineItem> SequenceAnimList;

private:
    void OnItemEnded();

    std::string Skin = "default";
    bool IsFlipX = false, IsFlipY = false;
    engine::Ref<engine::SkeletonGraphic> SpineGraphic;
    std::size_t currentIndex = 0;
    std::shared_ptr<engine::SkeletonTrack> playing;
};

} // namespace vistoro
