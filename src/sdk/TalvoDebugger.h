#pragma once

#include "engine/types/Callback.h"
#include "engine/types/OrderedMap.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Talvo {

/// One row of the SDK's console: a title with a text, and what can be done beside it.
class OptionLayout {
public:
    OptionLayout(std::string name, std::string content, engine::Action click)
        : optName(std::move(name)),
          content(std::move(content)),
          selfClickHandler(std::move(click))
    {
    }
    OptionLayout& AddLabel(std::string text);
    OptionLayout& AddButton(std::string name, engine::Action onClick);
    OptionLayout& AddCopyButton(engine::Action onClick = {}); ///< puts the text on the clipboard

private:
    friend class TalvoDebugger;
    struct Item {
        std::string name;
        engine::Action clickHandler; ///< none: a label
    };
    std::string optName, content;
    engine::Action selfClickHandler; ///< of a row that is a button itself; its items are not shown
    std::vector<Item> items;
};

/// The SDK's own console: what it knows of this installation, and how the ads are doing. The game
/// may add rows. Whoever opens it has to be a developer.
class TalvoDebugger {
public:
    static TalvoDebugger& Instance();
    TalvoDebugger();

    /// `uri`: "tab/name". Where such a row stands already, without anything beside its text, the new one is
    /// not shown.
    std::shared_ptr<OptionLayout> AddOption(
        std::string_view uri, std::string content = {}, engine::Action clickHandler = {});

    void ShowPage(const std::string& tabName = {}); ///< empty: the first tab
    void Show(const std::string& tabName) { ShowPage(tabName); }
    void Hide();
    void ShowAdStatus(); ///< it follows the ads as long as it is open
    void HideAdStatus() { ShowPage(); } ///< back to all pages
    static engine::Event<>& OnClosed(); ///< by who looked at it

private:
    void FollowAds();
    void OnAd(const std::string& ad, const std::string& state);

    engine::OrderedMap<std::string, std::vector<std::shared_ptr<OptionLayout>>> optionDicts; // by tab
    engine::OrderedMap<std::string, std::string> adStates; // the last news of each ad
    bool isAdStatusShown = false;
};

} // namespace Talvo
