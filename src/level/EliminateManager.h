#pragma once

#include "core/ComponentSingleton.h"
#include "core/MyRect.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Camera;
class SpriteRenderer;
} // namespace engine

namespace vistoro {

/// Switches off what the camera does not see of a level's picture: each tile by itself, and
/// everything else in square cells. Things that move are paused with their cell, but for
/// those that must stay in step with others: such a group moves on while any of it is in sight.
class EliminateManager : public ComponentSingleton<EliminateManager> {
public:
    static void Describe(engine::Type<EliminateManager>& type);

    /// Begins a new picture, with the names of the things that move in step.
    void ReInitEliminate(const std::vector<std::vector<std::string>>& targetGroup);
    void AddMap(const engine::Ref<engine::SpriteRenderer>& tile);
    /// A thing of the picture. With `isExclude` its animations are paused with its cell.
    void AddLevelItemSprite(const engine::Ref<engine::Object>& item, bool isExclude);
    void TryAddAnimationBatchItem(const engine::Ref<engine::Object>& item, const std::string& name);
    /// Before it is destroyed. What rides on another thing was never added, and goes with that.
    void ReMoveItem(const engine::Ref<engine::Object>& item);
    void StartEliminate(engine::Vector2 size, const engine::Ref<engine::Camera>& camera);
    void StopEliminate();

    void OnLateUpdate() override;

private:
    using Cell = std::pair<int, int>; // counted from the picture's lower left
    using Animators = std::vector<engine::Ref<engine::Animator>>;

    struct Item {
        std::vector<engine::Ref<engine::SpriteRenderer>> renderers;
        Animators animators;
    };
    struct CellContent {
        bool isShown = true;
        std::map<const engine::Object*, Item> items; // keys only, never followed
        std::vector<std::size_t> batches; // with things in this cell
    };
    struct BatchItem {
        std::vector<std::string> names;
        Animators animators;
        bool status = true; // they move
        bool isSeen = false; // in this frame
    };
    struct CullMap {
        MyRect mapRect;
        engine::Ref<engine::SpriteRenderer> mapSpriteRenderer;
    };

    static Cell CellOf(engine::Vector2 point);
    static MyRect RectOf(Cell cell);
    /// Tiles that come into sight in a moment get their detail back now, which takes some frames.
    void ReadAhead(const engine::Rect& seen);
    static void Show(CellContent& cell, bool isShown);
    static void SetSpeed(const Animators& animators, bool isPlaying);

    engine::Ref<engine::Camera> camera;
    bool isEliminate = false;
    std::optional<engine::Rect> lastSeen; // by the camera; none before the first frame, since it jumps to its place
    std::vector<CullMap> _cullMapList;
    std::map<Cell, CellContent> cells;
    std::vector<BatchItem> batchItems;
};

} // namespace vistoro
