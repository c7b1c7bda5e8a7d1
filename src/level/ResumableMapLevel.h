#pragma once

#include "level/MapLevelBase.h"

namespace vistoro {

/// What Find-it and Match levels share: the player may leave one at any time and go on later,
/// until everything is found. Then the picture is finished, and all is hidden anew.
class ResumableMapLevel : public MapLevelBase {
public:
    using MapLevelBase::MapLevelBase;

    bool IsContinue() const override { return TreasureFindCount() > 0; }
    virtual bool IsEverythingFound() const = 0; ///< the map is passed with this
    bool IsPassed() const { return isPassed; } ///< in this play
    void OnPassMap(); ///< once in a level
    void PassNow() override { OnPassMap(); }
    void OnUIOpenComplete() override;

    /// The names of what can be found now, each once.
    virtual std::vector<std::string> KindsInReach() const = 0;
    /// Somebody asks the player for this kind: hints show one of them first. Empty: for none.
    void SetWantedKind(std::string kind) { wantedKind = std::move(kind); }
    const std::string& WantedKind() const { return wantedKind; }

protected:
    void OnSceneLoaded() override;
    EventKinds::StartType GetStartType() const override;

    virtual void BeginAnew() = 0; ///< the map was passed: its record begins again

    /// A find, once it is recorded: tells the whole game, and passes the map with the last one.
    void TellFind(const Find& find);
    virtual void OnFindTold() { } ///< the lessons and popups to which it leads

private:
    engine::Action TakePass();

    std::string wantedKind;
    bool isPassed = false, isPassTold = false;
};

} // namespace vistoro
