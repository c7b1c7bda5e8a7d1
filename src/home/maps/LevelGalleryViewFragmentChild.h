#pragma once

#include "core/ViewFragment.h"
#include "engine/async/Routine.h"

namespace vistoro {

class MapListView;
struct EventConfigUpdate;
struct EventRestoreProgress;
struct FreeJumpToMapEvent;
struct FreeRevealMapEvent;

/// The free maps: what a player sees first.
class LevelGalleryViewFragmentChild : public ViewFragmentChild {
public:
    static void Describe(engine::Type<LevelGalleryViewFragmentChild>& type);

    void InitView(ELevelType type, engine::Vector2 size) override;
    void ShowView() override;
    void RefreshView() override;

private:
    void OnRestoreProgress(const EventRestoreProgress&) { RefreshView(); }
    void OnConfigUpdate(const EventConfigUpdate&) { RefreshView(); }
    void OnFreeJumpToMap(const FreeJumpToMapEvent& event);
    void OnFreeRevealMap(const FreeRevealMapEvent& event);

    engine::Ref<MapListView> _levelsScroller;
    engine::Routine thumbnails; // are being fetched
};

} // namespace vistoro
