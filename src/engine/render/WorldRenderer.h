#pragma once

#include "engine/render/Painter.h"

#include <cstdint>
#include <vector>

namespace engine {

class SpriteRenderer;
class WorldGraphic;

/// Draws the world through the main camera. It keeps all
/// running graphics in drawing order from frame to frame and sorts again only
/// when an order, a depth or the tree has changed.
class WorldRenderer {
public:
    static void Draw(); ///< step 8, below the interface

private:
    friend class WorldGraphic;
    struct Entry {
        std::uint64_t key = 0; // sorting order, then nearness to the camera
        std::uint32_t treePlace = 0;
        WorldGraphic* graphic = nullptr; // takes itself out when it is disabled; null for a gap
        SpriteRenderer* sprite = nullptr; // the same one, when it is a sprite

        bool operator<(const Entry& other) const
        {
            return key != other.key ? key < other.key : treePlace < other.treePlace;
        }
    };
    struct State {
        std::vector<Entry> entries;
        bool hasGaps = false;
        bool hasNewcomers = false;
        std::uint32_t treeVersion = 0;
        std::vector<Vertex> corners; // of the run of sprites being gathered
    };

    static void Add(WorldGraphic& graphic);
    static void Remove(WorldGraphic& graphic);
    static void FindTreePlaces(State& state);
    static void Sort(State& state);
};

} // namespace engine
