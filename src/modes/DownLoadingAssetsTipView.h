#pragma once

#include "core/ViewBase.h"

#include <memory>

namespace engine {
class Button;
class Image;
class Label;
class LocalizedLabel;
} // namespace engine

namespace vistoro {

class LevelEntrance;

/// Shows how much of a level has been downloaded, and goes on when all is there. Who
/// closes it earlier stays where they are; the download goes on.
///
/// What has failed is asked for again as long as the player waits, less and less often: a server
/// or a network that is gone for a moment costs that moment only.
class DownLoadingAssetsTipView : public ViewBase {
public:
    static void Describe(engine::Type<DownLoadingAssetsTipView>& type);
    /// `arrived` runs when the last file is here. Without a connection, the player is told.
    static void WaitFor(const std::shared_ptr<LevelEntrance>& level, engine::Action arrived);
    static std::string GetProgressText(float progress); ///< "45.7%"

    std::string ClassName() const override { return "DownloadingPopupView"; }
    std::string ViewName() const override { return "downloading_popup"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< the entrance, what follows
    void OnClose() override;

private:
    void ThisUpdate();
    void TurnSpinner();
    void TryAgain();
    void TellWhatIsMissing();

    engine::Ref<engine::Button> _btnOK;
    engine::Ref<engine::Image> _loadImage; // fills like a clock, step by step
    engine::Ref<engine::Label> downLoadProgressText;
    std::shared_ptr<LevelEntrance> level;
    engine::Action arrived;
    engine::Ref<engine::LocalizedLabel> title, text; // what it waits for: the files, or a network
    float _curtime = 0; // since the spinner's last step
    double nextTry = 0, pause = 0; // seconds: when files are asked for again, and how long after the last time
};

} // namespace vistoro
