#include "sdk/TalvoDebugger.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/console/InfoPages.h"
#include "engine/device/PhoneServices.h"
#include "sdk/runtime/ads/ADServiceBase.h"

#include <algorithm>

namespace Talvo {

using engine::InfoPages;

namespace {

struct Closed {
    engine::Event<> event;
};

} // namespace

OptionLayout& OptionLayout::AddLabel(std::string text)
{
    items.push_back({ std::move(text), {} });
    return *this;
}

OptionLayout& OptionLayout::AddButton(std::string name, engine::Action onClick)
{
    items.push_back({ std::move(name), std::move(onClick) });
    return *this;
}

OptionLayout& OptionLayout::AddCopyButton(engine::Action onClick)
{
    return AddButton("Copy", [text = content, onClick = std::move(onClick)] {
        engine::Clipboard::Set(text);
        onClick();
    });
}

TalvoDebugger& TalvoDebugger::Instance()
{
    return engine::PerRun<TalvoDebugger>();
}

TalvoDebugger::TalvoDebugger()
{
    FollowAds();
}

engine::Event<>& TalvoDebugger::OnClosed()
{
    return engine::PerRun<Closed>().event;
}

std::shared_ptr<OptionLayout> TalvoDebugger::AddOption(
    std::string_view uri, std::string content, engine::Action clickHandler)
{
    const std::size_t slash = uri.find('/');
    const bool isPath = slash != uri.npos;
    const std::string tab(isPath ? uri.substr(0, slash) : "Tab");
    std::string name(isPath ? uri.substr(slash + 1) : "Opt");
    auto option = std::make_shared<OptionLayout>(std::move(name), std::move(content), std::move(clickHandler));
    auto& options = optionDicts[tab];
    const bool isThere = std::ranges::any_of(
        options, [&](const auto& other) { return other->optName == option->optName && other->items.empty(); });
    if (!isThere) {
        options.push_back(option);
    }
    return option;
}

void TalvoDebugger::ShowPage(const std::string& tabName)
{
    if (!tabName.empty() && !optionDicts.Contains(tabName)) {
        engine::Log::Error("Tab [" + tabName + "] not found!");
    }
    std::vector<InfoPages::Page> pages;
    for (const auto& [tab, options] : optionDicts) {
        pages.push_back({ tab, {} });
        for (const auto& option : options) {
            InfoPages::Row row { option->optName, option->content, {} };
            if (option->selfClickHandler) {
                row.text.clear();
                row.buttons = { { option->content.empty() ? option->optName : option->content,
                    option->selfClickHandler } };
            }
            for (const auto& item : option->selfClickHandler ? std::vector<OptionLayout::Item>() : option->items) {
                if (item.clickHandler) {
                    row.buttons.push_back({ item.name, item.clickHandler });
                } else {
                    row.text += (row.text.empty() ? "" : "  ") + item.name;
                }
            }
            pages.back().rows.push_back(std::move(row));
        }
    }
    isAdStatusShown = false;
    if (!pages.empty()) {
        InfoPages::Show(std::move(pages), tabName, [] { OnClosed()(); });
    }
}

void TalvoDebugger::Hide()
{
    isAdStatusShown = false;
    InfoPages::Hide();
}

// The ads.

void TalvoDebugger::FollowAds()
{
    ADServiceBase& ads = ADServiceBase::Instance();
    const auto follow = [this](auto& event, const char* ad, const char* state) {
        event.Add([this, ad, state](const auto&...) { OnAd(ad, state); });
    };
    constexpr const char *Banner = "Banner", *Interstitial = "Interstitial", *Rewarded = "Rewarded";
    follow(ads.OnBannerStartLoad, Banner, "loading");
    follow(ads.OnBannerLoaded, Banner, "loaded");
    follow(ads.OnInterstitialStartLoad, Interstitial, "loading");
    follow(ads.OnInterstitialLoaded, Interstitial, "ready");
    follow(ads.OnInterstitialFailed, Interstitial, "failed");
    follow(ads.OnInterstitialClosed, Interstitial, "closed");
    follow(ads.OnRewardedStartLoad, Rewarded, "loading");
    follow(ads.OnRewardLoaded, Rewarded, "ready");
    follow(ads.OnRewardFailed, Rewarded, "failed");
    follow(ads.OnRewardClosed, Rewarded, "closed");
}

void TalvoDebugger::OnAd(const std::string& ad, const std::string& state)
{
    adStates[ad] = state;
    if (isAdStatusShown && InfoPages::IsVisible()) {
        ShowAdStatus();
    }
}

void TalvoDebugger::ShowAdStatus()
{
    InfoPages::Page page { "Ad status", {} };
    for (const auto& [ad, state] : adStates) {
        page.rows.push_back({ ad, state, {} });
    }
    if (adStates.empty()) {
        page.rows.push_back({ "ads is on loading...", {}, {} });
    }
    page.rows.push_back({ "All pages", {}, { { "Show", [this] { HideAdStatus(); } } } });
    isAdStatusShown = true;
    InfoPages::Show({ std::move(page) }, {}, [] { OnClosed()(); });
}

} // namespace Talvo
