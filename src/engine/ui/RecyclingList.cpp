#include "engine/ui/RecyclingList.h"

#include "engine/app/App.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float GlideTime = 0.25f; // seconds; a leap would put another entry under a finger that is about to tap

} // namespace

void ListCell::Describe(Type<ListCell>& type)
{
    type.Base<Component>();
}

void RecyclingList::Describe(Type<RecyclingList>& type)
{
    type.Base<Component>();
    type.Field("spacing", &RecyclingList::spacing);
    type.Field("insetTop", &RecyclingList::insetTop);
    type.Field("insetBottom", &RecyclingList::insetBottom);
    type.Field("lookAhead", &RecyclingList::lookAhead);
}

void RecyclingList::OnCreate()
{
    scrollView = GetComponent<ScrollView>();
    if (!scrollView || !scrollView->Content()) {
        throw InvalidOperation("The list '" + GetObject().Path() + "' needs a scroll view with content");
    }
    scrollView->onMoved.Add({ this, &RecyclingList::OnMoved });
    // The content hangs from the window's upper edge, so that its place is the scroll distance.
    RectTransform& content = *scrollView->Content();
    content.SetAnchors({ content.AnchorMin().x, 1 }, { content.AnchorMax().x, 1 });
    content.SetPivot({ content.Pivot().x, 1 });
    content.SetAnchoredPosition({ content.AnchoredPosition().x, 0 });
    content.SetHeight(0);
}

void RecyclingList::SetSource(const Ref<Component>& value)
{
    if (value && dynamic_cast<ListSource*>(value.Get()) == nullptr) {
        throw ArgumentFailure("'" + value->GetType().Name() + "' is no source for a list", "source");
    }
    source = value;
}

ListSource* RecyclingList::Source() const
{
    return dynamic_cast<ListSource*>(source.Get());
}

Ref<ListCell> RecyclingList::FindSpare(const Ref<Tracked>& model)
{
    std::erase_if(spare, [](const Ref<ListCell>& cell) { return !cell; });
    const auto found =
        std::find_if(spare.begin(), spare.end(), [&](const Ref<ListCell>& cell) { return cell->model == model; });
    if (found == spare.end()) {
        return {};
    }
    const Ref<ListCell> cell = *found;
    spare.erase(found);
    cell->GetObject().SetActive(true);
    return cell;
}

Ref<ListCell> RecyclingList::Adopt(const Ref<Object>& copy, const Ref<Tracked>& model)
{
    copy->SetActive(true); // the model may be a hidden part of the view
    const Ref<ListCell> cell = copy->GetComponent<ListCell>();
    if (!cell) {
        const std::string name = copy->Name();
        Destroy(copy);
        throw InvalidOperation("'" + name + "' has no component for a list cell");
    }
    cell->model = model;
    return cell;
}

Ref<ListCell> RecyclingList::TakeCell(const Ref<Template>& model)
{
    const Ref<ListCell> used = FindSpare(model);
    return used ? used : Adopt(Instantiate(model, &scrollView->Content()->GetObject()), model);
}

Ref<ListCell> RecyclingList::TakeCell(const Ref<Object>& model)
{
    const Ref<ListCell> used = FindSpare(model);
    return used ? used : Adopt(Clone(model, &scrollView->Content()->GetObject()), model);
}

void RecyclingList::Measure()
{
    ListSource* cells = Source();
    const int count = cells == nullptr ? 0 : cells->CellCount(*this);
    edges.assign(1, insetTop);
    edges.reserve(count + 1);
    for (int i = 0; i < count; ++i) {
        edges.push_back(edges.back() + cells->CellHeight(*this, i) + spacing);
    }
    const float end = count == 0 ? insetTop : edges.back() - spacing;
    scrollView->Content()->SetHeight(end + insetBottom);
}

void RecyclingList::Reload(float place)
{
    Measure();
    ShowAnew(place * LongestScrollDistance());
}

void RecyclingList::ReloadInPlace()
{
    Measure();
    ShowAnew(ScrollDistance());
}

void RecyclingList::ShowAnew(float distance)
{
    for (const auto& [index, cell] : std::exchange(shown, {})) {
        Recycle(cell);
    }
    SetScrollDistance(distance);
    ShowWhatIsNear();
}

void RecyclingList::RefreshVisible()
{
    for (const Ref<ListCell>& cell : Cells()) {
        if (cell) {
            App::Guard([&] { cell->OnRefresh(); });
        }
    }
}

float RecyclingList::WindowHeight() const
{
    const Ref<RectTransform> window = RectTransform::Of(scrollView->Content()->GetObject().Parent());
    return window ? window->Size().y : 0;
}

float RecyclingList::ScrollDistance() const
{
    return scrollView->Content()->AnchoredPosition().y;
}

float RecyclingList::LongestScrollDistance() const
{
    return std::max(0.0f, scrollView->Content()->Size().y - WindowHeight());
}

void RecyclingList::SetScrollDistance(float distance)
{
    const float longest = LongestScrollDistance();
    if (longest > 0) {
        scrollView->SetVerticalPosition(1 - std::clamp(distance, 0.0f, longest) / longest);
    } else {
        // All of it fits now. It may still stand where it was scrolled to when it was longer.
        scrollView->Content()->SetAnchoredPosition({ scrollView->Content()->AnchoredPosition().x, 0 });
    }
}

void RecyclingList::JumpTo(int index, float seconds, Action onEnd)
{
    const int last = static_cast<int>(edges.size()) - 2;
    lastJump = { index, index };
    ScrollTo(index < 0 || last < 0 ? 0 : edges[std::min(index, last)] - spacing, seconds, std::move(onEnd));
}

void RecyclingList::ScrollTo(float goal, float seconds, Action onEnd)
{
    const float distance = std::clamp(goal, 0.0f, LongestScrollDistance());
    lastJump.distance = distance;
    const Ref<RecyclingList> self(this);
    KillTweens(self); // the latest jump wins
    if (seconds <= 0) {
        SetScrollDistance(distance);
        onEnd();
        return;
    }
    glide = Animate(self, &RecyclingList::ScrollDistance, &RecyclingList::SetScrollDistance, distance, seconds)
                .SetTarget(scrollView)
                .OnComplete(std::move(onEnd));
}

void RecyclingList::JumpWithNeighbours(int first, int index, int last)
{
    const int end = static_cast<int>(edges.size()) - 1;
    const float height = edges[std::clamp(last + 1, 0, end)] - edges[std::clamp(first, 0, end)];
    JumpTo(height <= WindowHeight() ? first : index);
    lastJump = { index, last, lastJump.distance };
}

void RecyclingList::Reveal(int index, float seconds)
{
    if (index < 0 || index + 1 >= static_cast<int>(edges.size())) {
        return;
    }
    const float above = ScrollDistance();
    if (edges[index] < above || edges[index + 1] - spacing > above + WindowHeight()) {
        JumpTo(index, seconds);
    }
}

Ref<ListCell> RecyclingList::CellAt(int index) const
{
    const auto found = shown.find(index);
    return found == shown.end() ? Ref<ListCell>() : found->second;
}

std::vector<Ref<ListCell>> RecyclingList::Cells() const
{
    std::vector<Ref<ListCell>> cells;
    for (const auto& [index, cell] : shown) {
        if (cell) {
            cells.push_back(cell);
        }
    }
    return cells;
}

void RecyclingList::Recycle(const Ref<ListCell>& cell)
{
    if (cell) {
        App::Guard([&] { onRecycle(cell); });
    }
    if (cell) {
        cell->index = -1;
        cell->GetObject().SetActive(false);
        spare.push_back(cell);
    }
}

void RecyclingList::Place(ListCell& cell)
{
    auto& rect = static_cast<RectTransform&>(cell.GetTransform());
    const float height = edges[cell.index + 1] - edges[cell.index] - spacing;
    if (rect.AnchorMin().y != 1 || rect.AnchorMax().y != 1) {
        rect.SetAnchors({ rect.AnchorMin().x, 1 }, { rect.AnchorMax().x, 1 });
    }
    rect.SetSizeDelta({ rect.SizeDelta().x, height });
    rect.SetAnchoredPosition({ rect.AnchoredPosition().x, -edges[cell.index] - height * (1 - rect.Pivot().y) });
}

void RecyclingList::ShowWhatIsNear()
{
    const float above = ScrollDistance();
    const float from = above - lookAhead, to = above + WindowHeight() + lookAhead;
    const int count = static_cast<int>(edges.size()) - 1;
    // The entry that holds `from`, up to the one that holds `to`.
    const auto indexAt = [&](float distance) {
        return static_cast<int>(std::upper_bound(edges.begin(), edges.end(), distance) - edges.begin()) - 1;
    };
    const int first = std::clamp(indexAt(from), 0, count), last = std::clamp(indexAt(to), -1, count - 1);

    std::vector<Ref<ListCell>> leaving;
    std::erase_if(shown, [&](const auto& entry) {
        const bool leaves = entry.first < first || entry.first > last;
        if (leaves) {
            leaving.push_back(entry.second);
        }
        return leaves;
    });
    for (const Ref<ListCell>& cell : leaving) {
        Recycle(cell);
    }
    for (int index = first; index <= last; ++index) {
        if (shown.contains(index) || Source() == nullptr) {
            continue;
        }
        // A cell that fails leaves its place empty until the next reload.
        shown[index] = {};
        App::Guard([&] {
            const Ref<ListCell> made = Source()->CellFor(*this, index);
            if (made) {
                made->index = index;
                Place(*made);
            }
            shown[index] = made;
        });
    }
}

void RecyclingList::OnMoved(Vector2)
{
    ShowWhatIsNear();
    onScrolled(ScrollDistance());
}

void RecyclingList::OnLateUpdate()
{
    const float height = WindowHeight(), before = std::exchange(shownHeight, height);
    if (height == before) {
        return;
    }
    const bool hasScrolled = std::abs(ScrollDistance() - lastJump.distance) > 0.5f && !glide.IsPlaying();
    if (!hasScrolled) {
        const int end = static_cast<int>(edges.size()) - 1;
        const float atTop = edges[std::clamp(lastJump.index, 0, end)] - spacing;
        const float atBottom = edges[std::clamp(lastJump.last + 1, 0, end)] - spacing - height;
        // No further than needed, or a finger that is about to tap hits another entry.
        const float goal = atBottom > lastJump.distance ? atBottom + scrollView->SoftEdge() : lastJump.distance;
        ScrollTo(std::min(goal, atTop), before < 0 ? 0 : GlideTime);
    }
    ShowWhatIsNear();
}

} // namespace engine
