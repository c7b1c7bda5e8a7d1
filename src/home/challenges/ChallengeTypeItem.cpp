#include "home/challenges/ChallengeTypeItem.h"

#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "home/challenges/ChallengeLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "progression/EnergySystem.h"
#include "services/Analytics.h"

namespace vistoro {

void ChallengeTypeItem::Describe(engine::Type<ChallengeTypeItem>& type)
{
    type.Base<engine::Component>();
    type.Field("challengeType", &ChallengeTypeItem::challengeType);
    type.Field("bg", &ChallengeTypeItem::bg);
    type.Field("playButton", &ChallengeTypeItem::playButton);
    type.Field("mainText", &ChallengeTypeItem::mainText);
    type.Field("playText", &ChallengeTypeItem::playText);
    type.Field("scheduleText", &ChallengeTypeItem::scheduleText);
    type.Field("useEnergyText", &ChallengeTypeItem::useEnergyText);
    type.Operation("OnOpenLevelsView", &ChallengeTypeItem::OnOpenLevelsView);
}

void ChallengeTypeItem::OnCreate()
{
    playButton->onClick.Add({ this, &ChallengeTypeItem::OnPlayButton });
    useEnergyText->SetText(engine::Format("X {0}", EnergySystem::openLevelUseEnergyCount));
}

void ChallengeTypeItem::Show()
{
    const int count = ChallengeRoad::LevelCount(challengeType);
    GetObject().SetActive(count > 0);
    const ChallengeTypeItemData& kind = ChallengeTypeItemData::Of(challengeType);
    bg->SetSprite(kind.mainSprite);
    kind.SetOutline(*mainText);
    kind.SetOutline(*scheduleText);
    engine::LocalizedLabel::Write(
        mainText, [type = challengeType] { return ChallengeTypeItemData::GetChallengeTypeTitle(type); });
    engine::LocalizedLabel::Write(playText, [next = std::to_string(ChallengeRoad::NextLevel(challengeType) + 1)] {
        return Line({ ILUtil::Translate("play"), " ", next });
    });
    scheduleText->SetText(engine::Format("{0} / {1}", ChallengeRoad::Passed(challengeType), count));
}

void ChallengeTypeItem::OnOpenLevelsView()
{
    Analytics::SelectContent({ .gameType = GameType::Challenge, .mapID = {}, .challenge = challengeType });
    ChallengeRoad::ShowLevels(challengeType, ChallengeRoad::NextLevel(challengeType));
}

void ChallengeTypeItem::OnPlayButton()
{
    OpenChallenge(ChallengeLevelResourceData::GetChallengeLevelResourceData(
                      challengeType, ChallengeRoad::NextLevel(challengeType)),
        true);
}

} // namespace vistoro
