#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace vistoro {

struct EventChangeLanguage;

/// A question with a yes and a no. The back key says no.
class DialogView : public ViewBase {
public:
    static void Describe(engine::Type<DialogView>& type);

    std::string ClassName() const override { return "dialog"; }
    std::string ViewName() const override { return "DialogView"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< title key, content key, yes action, no action
    void Back() override { OnNoBtnClick(); }

private:
    void OnYesBtnClick();
    void OnNoBtnClick();
    void RefreshTexts();
    void OnChangeLanguage(const EventChangeLanguage&) { RefreshTexts(); }

    engine::Ref<engine::Label> txtTitle, txtContent;
    engine::Ref<engine::Button> btnYes, btnNo;
    std::string titleILKey, contentILKey;
    engine::Action actionYes, actionNo;
};

/// Asks with one call. Either action may be empty.
class DialogUtil {
public:
    static void ShowDialog(const std::string& titleILKey, const std::string& contentILKey, engine::Action actionYes,
        engine::Action actionNo = {});
};

} // namespace vistoro
