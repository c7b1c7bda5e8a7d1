#include "engine/console/InfoPages.h"

#include "engine/app/App.h"
#include "engine/console/PanelWidgets.h"

namespace engine {

namespace {

struct PagesState {
    std::vector<InfoPages::Page> pages;
    std::function<void()> closed;
    int current = 0;
    bool isVisible = false;
};

} // namespace

void InfoPages::Show(std::vector<Page> pages, std::string_view first, std::function<void()> closed)
{
    PagesState& state = PerRun<PagesState>();
    state = { std::move(pages), std::move(closed), 0, true };
    for (int i = 0; i < static_cast<int>(state.pages.size()); ++i) {
        if (state.pages[i].name == first) {
            state.current = i;
        }
    }
}

void InfoPages::Hide()
{
    PerRun<PagesState>().isVisible = false;
}

bool InfoPages::IsVisible()
{
    return PerRun<PagesState>().isVisible;
}

void InfoPages::Build(OverlayFont& font, float unit)
{
    PagesState& state = PerRun<PagesState>();
    std::function<void()> pressed; // called last: it may show other pages
    PanelWidgets widgets(font, unit);
    if (!widgets.Begin("Info")) {
        Hide();
        pressed = state.closed;
    }
    std::vector<std::string> names;
    for (const Page& page : state.pages) {
        names.push_back(page.name);
    }
    if (!names.empty()) {
        state.current = widgets.Tabs(names, state.current);
        widgets.BeginList(names[state.current].c_str());
        for (const Row& row : state.pages[state.current].rows) {
            std::vector<std::string> buttons;
            for (const Button& button : row.buttons) {
                buttons.push_back(button.text);
            }
            if (const int index = widgets.Text(row.title, row.text, buttons); index >= 0) {
                pressed = row.buttons[index].press;
            }
        }
        widgets.EndList();
    }
    widgets.End();
    if (pressed) {
        App::Guard(pressed);
    }
}

} // namespace engine
