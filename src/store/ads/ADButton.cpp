#include "store/ads/ADButton.h"

#include "engine/app/Log.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"

namespace vistoro {

void ADButton::Describe(engine::Type<ADButton>& type)
{
    type.Base<engine::Component>();
    type.Field("_button", &ADButton::_button);
    type.Field("_transAD", &ADButton::_transAD);
    type.Field("_transCoin", &ADButton::_transCoin);
}

void ADButton::RefreshButtonStatus()
{
    try {
        const bool isFilm = _checkShowADDel();
        if (_transAD && _transCoin) {
            _transAD->SetActive(isFilm);
            _transCoin->SetActive(!isFilm);
        }
    } catch (const std::exception& failure) {
        engine::Log::Error(std::string("Adbutton error") + failure.what());
    }
}

void ADButton::SetBtnClickable(bool isClickable)
{
    _button->GetObject().SetActive(isClickable);
    SetButtonInteracbable(isClickable);
}

void ADButton::SetButtonInteracbable(bool isClickable)
{
    _button->SetInteractable(isClickable);
}

} // namespace vistoro
