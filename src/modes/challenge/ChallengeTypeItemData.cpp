#include "modes/challenge/ChallengeTypeItemData.h"

#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "engine/app/App.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

struct AllItems {
    std::vector<ChallengeTypeItemData> items;
};

std::string KeyOf(ChallengeType type)
{
    return "Challenges/" + LowerCase(engine::EnumName(type));
}

} // namespace

void ChallengeTypeItemData::Describe(engine::Type<ChallengeTypeItemData>& type)
{
    type.Field("challengeType", &ChallengeTypeItemData::challengeType);
    type.Field("mainSprite", &ChallengeTypeItemData::mainSprite);
    type.Field("failSprite", &ChallengeTypeItemData::failSprite);
    type.Field("descriptionSprite", &ChallengeTypeItemData::descriptionSprite);
    type.Field("outlineColor", &ChallengeTypeItemData::outlineColor);
}

const ChallengeTypeItemData& ChallengeTypeItemData::Of(ChallengeType type)
{
    static const ChallengeTypeItemData none;
    const auto& items = engine::PerRun<AllItems>().items;
    const auto found = std::ranges::find(items, type, &ChallengeTypeItemData::challengeType);
    return found != items.end() ? *found : none;
}

void ChallengeTypeItemData::SetAll(std::vector<ChallengeTypeItemData> items)
{
    engine::PerRun<AllItems>().items = std::move(items);
}

void ChallengeTypeItemData::SetOutline(engine::Label& text) const
{
    text.SetOutline({ outlineColor, text.Outline().width });
}

std::string ChallengeTypeItemData::GetChallengeTypeTitle(ChallengeType type)
{
    return ILUtil::Translate(KeyOf(type) + "_title");
}

std::string ChallengeTypeItemData::GetChallengeTypeTutorialTitle(ChallengeType type, int level)
{
    return Line({ GetChallengeTypeTitle(type), " - ", engine::Format("{:02}", level) });
}

std::string ChallengeTypeItemData::GetChallengeTypeDescriptions(ChallengeType type, int total, int seconds)
{
    return engine::FormatLoaded(
        ILUtil::Translate(KeyOf(type) + "_descriptions"), EmphasisColor, total, EmphasisColor, seconds);
}

std::string ChallengeTypeItemData::GetGetChallengeItemName(ChallengeType type)
{
    return ILUtil::Translate(KeyOf(type));
}

} // namespace vistoro
