#pragma once

#include "content/LevelIndependentAssets.h"
#include "core/GameDefine.h"
#include "core/GameTypes.h"
#include "engine/assets/Bundle.h"
#include "engine/async/Routine.h"
#include "engine/types/OrderedMap.h"
#include "level/MapLevelData.h"
#include "services/analytics/EventKinds.h"
#include "services/analytics/LevelPlace.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class AudioSource;
class Collider;
class Object;
class Scene;
class Sprite;
class Tween;
} // namespace engine

namespace vistoro {

class LevelAndUIBase;
class LevelViewBase;
struct SetBgMuteEvent;

/// The files that a level is loaded from. They are shared with the download sets: a file
/// that turns out to be damaged is deleted there, and comes anew.
struct LevelFiles {
    using File = engine::Ref<LevelIndependentAssets>;

    std::string mapID;
    EMainType eMainType = EMainType::Free;
    File map, scene, adapter;
};

/// Something that the player has just found, with what the label over it says.
struct Find {
    std::string kind;
    std::vector<engine::Ref<engine::Object>> things; ///< one, or a pair
    int allCount = 0, findCount = 0; ///< of this kind: in the level, and found so far
    bool isKindItemOver = false; ///< it was the last one
};

/// What made a load fail; the names go to the crash reports.
enum class ErrorType {
    FileIsNotExists = 0,
    AssetBundleLoadFail = 1,
    AssetBundleLoadAssetNull = 2,
    PipelineError = 3,
    Other = 4,
};

/// The picture that is played: it loads one level's bundles and scene into the running
/// game, judges what is tapped, and clears everything away again. An object serves one
/// open. `Load` and `UnLoad` in the source read as the two stories; the modes add their
/// part in the hooks, and call the base first. `ResumableMapLevel` and `OneGoMapLevel` are
/// the two sorts of them.
///
/// A load that fails anywhere ends in `LoadFail`: the level is cleared away, and a second
/// later the player is home again with a word about it.
class MapLevelBase : public engine::Tracked, public std::enable_shared_from_this<MapLevelBase> {
public:
    explicit MapLevelBase(LevelFiles files);
    ~MapLevelBase() override;

    virtual ELevelType LevelType() const = 0;
    virtual ::vistoro::GameType GameType() const = 0;
    const std::string& MapID() const { return files.mapID; }
    ::vistoro::EMainType EMainType() const { return files.eMainType; }
    virtual std::string LevelID() const { return MapID(); } ///< for analytics

    virtual int TreasureFindCount() const = 0; ///< found so far
    virtual int ResidueTreasureCount() const = 0; ///< still to find
    /// What a tap can find now.
    virtual std::vector<engine::Ref<engine::Object>> ItemsInReach() const = 0;
    virtual bool IsContinue() const = 0; ///< it goes on where the player left it
    /// What a magnifier shows next; none when nothing can be found now.
    virtual engine::Ref<engine::Object> HintTarget() const = 0;
    bool MagnifierFindItem(); ///< shows it; false when there is none
    /// The thing's name in the player's language.
    virtual std::string GetItemName(const std::string& itemID) const = 0;
    /// The small picture of a kind, for bars and labels; a clear one when it is missing.
    virtual engine::Ref<engine::Sprite> GetThumbnailSprite(const std::string& name) const;
    /// The player tapped this thing: the mode judges it.
    virtual void FindItem(const engine::Ref<engine::Object>& item) = 0;
    virtual int GetCurrentMapLevel() const; ///< the player's count of levels, from 1
    virtual LevelPlace Place() const; ///< for analytics

    // For developers.

    virtual void PassNow(); ///< finds what is left
    void AddTestCircles() const; ///< around all that can be found now

    /// The shell that opened it.
    const engine::Ref<LevelAndUIBase>& Shell() const { return shell; }
    void Bind(engine::Ref<LevelAndUIBase> levelAndUi) { shell = std::move(levelAndUi); }
    engine::Ref<LevelViewBase> View() const;

    // For `LevelManager`.

    void LoadLevel(engine::Action completeAction, engine::Action failAction);
    void UnLoadLevel(engine::Action completeAction);
    virtual void OnUIOpenComplete() { } ///< the level's screen is up
    void OnViewMissing(); ///< the level's screen can't be loaded

    const ::vistoro::MapLevelData& MapLevelData() const { return mapLevelData; }
    engine::Vector2 FullSize() const { return fullSize; } ///< of the picture, world units
    bool HasWaves() const; ///< over its closed quarters, instead of clouds
    float SpriteW() const { return spriteSize.x; } ///< of one tile
    float SpriteH() const { return spriteSize.y; }
    engine::Ref<engine::Scene> Scene() const { return scene; } ///< look for the level's objects here only

    int revive = 0; ///< times that the player went on after losing

    /// The point of the interface right above this point of the picture.
    static engine::Vector3 InterfacePlace(const engine::Vector3& worldPlace);
    /// The camera flies there and zooms to `size`, as near as the picture's open part allows. A flight
    /// takes over from the one before, which ends without notice.
    static engine::Tween MoveCamera(engine::Vector2 position, float size, float seconds);
    /// Gives all pictures of the object new sorting orders: the lowest becomes `start`.
    static void SetOrder(const engine::Ref<engine::Object>& object, int start);

protected:
    // The steps of a load that modes add to.

    /// Before the bundles are loaded. Raise to fail the load.
    virtual engine::Task<> LoadLevelBefore() { co_return; }
    /// Bundles besides the three, by name.
    virtual engine::OrderedMap<std::string, std::string> OtherAbPath() const { return {}; }
    virtual bool HasCovers() const { return false; } ///< over quarters that are closed at first
    virtual void EstOrdinaryBefore() { } ///< before the scenery is registered for culling
    /// The mode places its things and starts its clocks.
    virtual void OnSceneLoaded() { }
    virtual bool HasAds() const { return true; } ///< their clock runs while it is played
    virtual void OnUnLoadLevelBefore(); ///< the first step of the unload
    virtual void OnUnLoadLeveled(); ///< the last one: scenes and bundles are gone

    engine::Ref<engine::Bundle> CurrentMapAssetBundle() const { return Bundle("MapAssetBundlePath"); }
    engine::Ref<engine::Bundle> CurrentAdapterAssetBundle() const { return Bundle("AdapterAssetBundlePath"); }
    engine::Ref<engine::Bundle> Bundle(const std::string& name) const;
    /// An object of the level's scene, by name. Raises when it is missing.
    engine::Ref<engine::Object> SceneObject(const std::string& name) const;
    /// The atlas with the small pictures, in the adapter bundle.
    virtual const char* ThumbnailAtlas() const = 0;
    /// A text of the adapter bundle. Raises when it is missing.
    std::string AdapterText(const std::string& name) const;

    /// The first view, as near as the picture's edges allow. `size` is half the visible height.
    static void InitCamera(engine::Vector2 position, float size);
    /// A thing to find from the adapter bundle. Raises when it isn't there.
    engine::Ref<engine::Object> PlaceItem(const std::string& prefabName, const engine::Ref<engine::Object>& parent,
        engine::Vector2 position, int sortingOrder, const engine::Vector3* scale) const;

    /// Something that the mode adds beside the scene: it goes with the level.
    engine::Ref<engine::Object> AddLayer(engine::Ref<engine::Object> layer);

    // The scene carries the Find-it things that ride on something. Other modes have no use for them.

    void DestroyItemsOnAnimations() const;
    void KeepItemsOnAnimationsAsSights() const; ///< a tap goes through them

    // A find, once the mode has recorded it.

    /// It leaves the picture, with a sound.
    void TakeAway(const Find& find) const;
    /// The screen shows it. `seen` runs when the player has seen it, and in any case.
    void ShowFind(const Find& find, const engine::Action& seen) const;
    virtual ESoundType FindSound() const { return ESoundType::TreasureClick; }
    virtual std::string ReportedName(const std::string& kind) const { return kind; } ///< for analytics

    void SetFiles(LevelFiles value) { files = std::move(value); }
    const LevelFiles& Files() const { return files; }
    /// Lets an object load once more: daily events play several levels in a row.
    void AllowNextLoad() { isLoaded = false; }

    // For analytics.

    /// Whether this play is new, goes on, or repeats a passed map.
    virtual EventKinds::StartType GetStartType() const { return EventKinds::StartType::play; }
    /// Another play begins: counts it, and says how many there were. 0: this one has begun before.
    virtual int CountPlay() = 0;
    virtual int NumberInRun() const { return 0; } ///< where several levels make one play: from 1
    virtual int ListIndex() const; ///< of the level in its list, from 0

private:
    engine::Task<> Load(std::shared_ptr<MapLevelBase> self);
    engine::Task<> LoadSteps();
    void CheckFiles() const;
    engine::Task<> LoadBundles();
    engine::Task<> LoadScene();
    void LoadSceneData();
    void EstOrdinary();
    engine::Task<> LoadMap();
    void LoadMusic();
    void LoadComplete();
    void ReportStart();
    void LoadFail(const std::exception_ptr& failure);
    engine::Task<> DelayClose(std::shared_ptr<MapLevelBase> self);

    engine::Task<> UnLoad(std::shared_ptr<MapLevelBase> self);
    static engine::Task<> UnLoadScenes();
    void OnSetBgMute(const SetBgMuteEvent& event);
    void OnClickCollider(const engine::Ref<engine::Collider>& collider);

    LevelFiles files;
    engine::Ref<LevelAndUIBase> shell;
    std::map<std::string, engine::Ref<engine::Bundle>> thisLevelAssetBundles;
    engine::Ref<engine::Scene> scene;
    ::vistoro::MapLevelData mapLevelData;
    engine::Vector2 fullSize, spriteSize;
    std::vector<engine::Ref<engine::AudioSource>> listAudioSource; // the place's own sounds
    std::vector<engine::Ref<engine::Object>> layers; // what the mode has added
    bool isLoaded = false; // a load was started
    struct {
        ErrorType type = ErrorType::Other;
        std::string message;
    } step; // of the load that runs, for the crash reports
    engine::Routine loading;
    engine::Action loadedCompleteAction, loadedFailAction, unloadCompleteAction;
};

} // namespace vistoro
