#pragma once

#include "content/WhereIsAsset.h"
#include "core/MyRect.h"
#include "level/OneGoMapLevel.h"
#include "modes/whereis/WhereIsData.h"

#include <map>

namespace engine {
class Sprite;
}

namespace vistoro {

/// For `WhereIsDescriptionView`: the character speaks before each quarter of the picture.
struct WhereIsDescription {
    engine::Ref<engine::Sprite> portrait;
    std::string name;
    int number = 0; ///< of the quarter that is played next, from 1
    bool isRight = false;
};

/// A Where-is level: one character hides once in each quarter of a picture. The quarters are
/// played one after the other; finding the character leads on to the next. Each play draws
/// another character and other places.
class MapLevelWhereIs : public OneGoMapLevel {
public:
    explicit MapLevelWhereIs(std::shared_ptr<WhereIsAsset> files);

    ELevelType LevelType() const override { return ELevelType::WhereIs; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::WhereIs; }
    int GetCurrentMapLevel() const override;
    std::string GetItemName(const std::string& name) const override;
    engine::Ref<engine::Sprite> GetThumbnailSprite(
        const std::string& name) const override; ///< the character's portrait
    void FindItem(const engine::Ref<engine::Object>& item) override;
    void OnUIOpenComplete() override;
    void PassNow() override;

    /// The character that was found, waving: pictures to be shown in turn, which outlive the level.
    std::vector<engine::Ref<engine::Sprite>> Waving() const;

    const std::string& FindPeopleName() const { return findPeopleName; }
    int AreaCount() const { return static_cast<int>(levelData.unlockArea.size()); }
    bool IsPassed() const override { return areaPt == AreaCount() && ResidueTreasureCount() == 0; }

protected:
    const char* ThumbnailAtlas() const override { return ""; }
    engine::OrderedMap<std::string, std::string> OtherAbPath() const override;
    bool HasCovers() const override { return true; }
    void OnSceneLoaded() override;
    void OnUnLoadLevelBefore() override;
    int CountPlay() override;
    std::string ReportedName(const std::string&) const override { return findPeople.peopleName; }

private:
    using Point = WhereIsLevelData::Point;

    void AddRidingPoints();
    void DrawCharacter();
    std::vector<Point> PointsIn(const MyRect& area) const;
    void HideIn(int area, const Point& point, const std::string& look);
    int ThisArea() const { return levelData.unlockArea[static_cast<std::size_t>(areaPt - 1)].area; }
    void EnterNextArea();
    void SetBounds(float flight = 0) const;
    void Rest() const; ///< the screen, until what follows a find is ready
    engine::Task<> PassArea();
    void Speak(engine::Action closed) const;
    void FlyToArea();

    std::shared_ptr<WhereIsAsset> whereIsAsset;
    WhereIsBaseData whereIsBaseData;
    WhereIsLevelData levelData;
    std::string findPeopleName;
    engine::AssetLoad portrait; // of the character; it is on its way before a view asks for it
    WhereIsBaseData::People findPeople;
    std::map<int, std::vector<engine::Ref<engine::Object>>> showPeoples; // by quarter: one in each
    engine::Routine passing; // the step from a find to the next quarter
    int areaPt = 0; // quarters entered so far
};

} // namespace vistoro
