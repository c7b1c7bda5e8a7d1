#include "rating/RatePrompt.h"

#include "core/ILUtil.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/GameRateConfig.h"
#include "engine/text/InputField.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "rating/MailTemplate.h"
#include "sdk/TalvoRating.h"
#include "services/Analytics.h"

#include <algorithm>

namespace vistoro {

namespace {

int OneMore(int ratings)
{
    constexpr int Most = 1'000'000; // whatever the file or a developer says
    return std::min(ratings, Most - 1) + 1;
}

} // namespace

void RatePrompt::Describe(engine::Type<RatePrompt>& type)
{
    type.Base<ViewBase>();
    type.Field("asking", &RatePrompt::asking);
    type.Field("question", &RatePrompt::question);
    type.Field("advice", &RatePrompt::advice);
    type.Field("thanks", &RatePrompt::thanks);
    type.Field("title", &RatePrompt::title);
    type.Field("adviceInput", &RatePrompt::adviceInput);
    type.Field("closeButton", &RatePrompt::closeButton);
    type.Operation("Submit", &RatePrompt::Submit);
    type.Operation("Dismiss", &RatePrompt::Dismiss);
}

void RatePrompt::OnShow(const ViewDatas& datas)
{
    showIsInLevel = datas.Get<bool>(0, showIsInLevel);
    Analytics::RateImp(showIsInLevel);
    if (ILUtil::CurrentIsRTLLanguage()) {
        adviceInput->TextLabel()->SetAlignment(engine::TextAlignment::Right);
        adviceInput->Placeholder()->SetAlignment(engine::TextAlignment::Right);
    }
}

void RatePrompt::OnClose()
{
    GameGlobalData::LocalData().RecordRateData(rateStarNum == TopRating);
    Analytics::RateNow(rateStarNum, showIsInLevel);
}

void RatePrompt::ShowAdvice()
{
    title->SetKey("rate/advice_title");
    question->SetActive(false);
    advice->SetActive(true);
}

void RatePrompt::Submit()
{
    MailTemplate::SendRateMail(adviceInput->Text(), rateStarNum);
    ShowThanks();
}

void RatePrompt::ShowThanks()
{
    title->SetKey("rate/thank_rate_title");
    asking->SetActive(false);
    closeButton->SetActive(false);
    thanks->SetActive(true);
    LocalData& local = GameGlobalData::LocalData();
    local.playerRateNums = OneMore(local.playerRateNums);
    if (rateStarNum == TopRating) {
        TryInAppReview();
    } else {
        local.ResetContinuousRate5StarNums();
    }
}

void RatePrompt::Dismiss()
{
    GameGlobalData::LocalData().ResetContinuousRate5StarNums();
    CloseSelf();
}

/// The store asks after the first top ratings, and whenever enough came in a row: at once, or
/// after some more finds (`FinditGuides`).
void RatePrompt::TryInAppReview() const
{
    const auto config = GameConfig::GetConfig<GameRateConfig>();
    LocalData& local = GameGlobalData::LocalData();
    const int inARow = local.continuousRate5StarNums = OneMore(local.continuousRate5StarNums);
    const bool areAllTop = local.playerRateNums == inARow && local.playerRateNums <= config->continue_rate5_nums;
    local.canShowAppReview |= areAllTop || inARow >= config->continue_rate5_nums;
    const bool isDueNow = local.canShowAppReview && config->app_review_treasures_no <= 0;
    if (isDueNow) {
        local.canShowAppReview = false;
    }
    local.AsyncSaveData();
    if (isDueNow) {
        Talvo::TalvoRating::ShowRating();
    }
}

} // namespace vistoro
