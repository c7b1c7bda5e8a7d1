/*
 * Shows and hides a popup with tweens and keeps the coin total behind it. Open sets the start
 * values and animates from them, Close plays the way out, and Take pays the gift and then runs
 * Close itself. The total changes at once, while the label follows through shownCoins.
 */
#include "showcase/GiftDialog.h"

#include "engine/anim/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"

namespace showcase {

using namespace engine;

void GiftDialog::Describe(Type<GiftDialog>& type)
{
    type.Base<Component>();
    type.Field("view", &GiftDialog::view);
    type.Field("window", &GiftDialog::window);
    type.Field("group", &GiftDialog::group);
    type.Field("coinLabel", &GiftDialog::coinLabel);
    type.Field("opening", &GiftDialog::opening);
    type.Field("coinSound", &GiftDialog::coinSound);
    type.Field("coins", &GiftDialog::coins);
    type.Field("gift", &GiftDialog::gift);
    type.Operation("Open", &GiftDialog::Open);
    type.Operation("Close", &GiftDialog::Close);
    type.Operation("Take", &GiftDialog::Take);
}

void GiftDialog::Open()
{
    view->SetActive(true);
    group->SetInteractable(true);
    // Alpha and scale are set before the tweens start, because Close leaves the window at 0.8 and
    // not at 0.6.
    group->SetAlpha(0);
    window->GetTransform().SetLocalScale({ 0.6f, 0.6f, 1 });
    FadeTo(group, 1, 0.2f);
    ScaleTo(window, 1, 0.35f).SetEase(Ease::OutBack);
    opening->Play();
}

void GiftDialog::Close()
{
    group->SetInteractable(false); // a second tap on the way out does nothing
    ScaleTo(window, 0.8f, 0.2f).SetEase(Ease::InBack);
    // The view is switched off in the callback, as doing it here would cut the fade short.
    FadeTo(group, 0, 0.2f).OnComplete({ this, [this] { view->SetActive(false); } });
}

void GiftDialog::Take()
{
    coins += gift;
    coinSound->Play();
    // The count starts from what the label shows: with the defaults, the first gift runs from 0 to
    // 250.
    Animate([this] { return shownCoins; }, [this](int value) { ShowCoins(value); }, coins, 0.8f).SetTarget(this);
    Close();
}

void GiftDialog::ShowCoins(int value)
{
    shownCoins = value;
    coinLabel->SetText(engine::Format("{}", value));
}

} // namespace showcase
