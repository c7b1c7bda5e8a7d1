#pragma once

#include "content/ChallengeLevelResourceData.h"
#include "content/EventsAsset.h"
#include "content/WhereIsAssetAndCard.h"
#include "modes/MainLevel.h"
#include "services/Analytics.h"

#include <functional>
#include <memory>

namespace vistoro {

/// A level that the player wants to open, though not all of its files are here. The popup
/// that shows how far they are asks this; what follows runs when the last one has arrived.
/// There is a class for each kind of download set.
class ShowProgressLevelBase {
public:
    ShowProgressLevelBase(LevelPlace place, engine::Action downloadCompleteActon)
        : place(std::move(place)),
          DownloadCompleteActon(std::move(downloadCompleteActon))
    {
    }
    virtual ~ShowProgressLevelBase() = default;

    /// Shows the popup, or the one that says that there is no connection.
    static void ShowView(const std::shared_ptr<ShowProgressLevelBase>& level);

    virtual bool IsAvailable() const = 0; ///< every file is here
    virtual float GetProgress() const = 0; ///< 0 to 1
    virtual void OnShow() = 0; ///< queues the files before all others
    virtual vistoro::ChallengeType ChallengeType() const { return vistoro::ChallengeType::None; }

    void Show() { OnShow(); }
    void DownloadComplete() const { DownloadCompleteActon(); }

private:
    const LevelPlace place; // for analytics
    const engine::Action DownloadCompleteActon;
};

/// The three modes that a map has of its own.
using OpenMapLevel = std::function<void(const MainLevel&)>;

class ShowProgressLevelMain : public ShowProgressLevelBase {
public:
    ShowProgressLevelMain(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open);

    bool IsAvailable() const override { return files->IsAvailable(); }
    float GetProgress() const override { return files->DownLoadProgress(); }
    void OnShow() override;

private:
    const engine::Ref<MapAsset> files;
};

class ShowProgressLevelMatch : public ShowProgressLevelBase {
public:
    ShowProgressLevelMatch(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open);

    bool IsAvailable() const override { return files->IsAvailable(); }
    float GetProgress() const override { return files->DownLoadProgress(); }
    void OnShow() override;

private:
    const engine::Ref<MatchAsset> files;
};

class ShowProgressLevelCoin : public ShowProgressLevelBase {
public:
    ShowProgressLevelCoin(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open);

    bool IsAvailable() const override { return files->IsAvailable(); }
    float GetProgress() const override { return files->DownLoadProgress(); }
    void OnShow() override;

private:
    const engine::Ref<CoinLevel> files;
};

class ShowProgressLevelChallenge : public ShowProgressLevelBase {
public:
    ShowProgressLevelChallenge(engine::Ref<ChallengeLevelResourceData> level, engine::Action open);

    bool IsAvailable() const override { return level->IsAvailable(); }
    float GetProgress() const override { return level->GetDownLoadProgress(); }
    void OnShow() override;
    vistoro::ChallengeType ChallengeType() const override { return level->ChallengeType(); }

private:
    const engine::Ref<ChallengeLevelResourceData> level;
};

/// All levels of a day.
class ShowProgressLevelEvents : public ShowProgressLevelBase {
public:
    ShowProgressLevelEvents(EventsAsset::Maps allAssets, engine::Action open);

    bool IsAvailable() const override;
    float GetProgress() const override;
    void OnShow() override;

private:
    const EventsAsset::Maps AllAssets; // one at least
};

class ShowProgressLevelWhereIs : public ShowProgressLevelBase {
public:
    ShowProgressLevelWhereIs(std::shared_ptr<WhereIsAssetAndCard> level, engine::Action open);

    bool IsAvailable() const override { return level->IsAvailable(); }
    float GetProgress() const override { return level->DownLoadProgress(); }
    void OnShow() override;

private:
    const std::shared_ptr<WhereIsAssetAndCard> level;
};

/// Opens a map's level as soon as its files are here: now, or after the popup.
template <class Progress> void OpenWhenHere(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open)
{
    const auto progress = std::make_shared<Progress>(level, open);
    if (progress->IsAvailable()) {
        progress->DownloadComplete();
    } else {
        ShowProgressLevelBase::ShowView(progress);
    }
}

} // namespace vistoro
