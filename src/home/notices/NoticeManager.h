#pragma once

#include "core/Singleton.h"
#include "data/NativeDataBase.h"

#include <memory>
#include <string>
#include <vector>

namespace vistoro {

/// Maps whose opening the player wants to hear of.
class NoticeData : public NativeDataBase<NoticeData> {
public:
    static void Describe(engine::Type<NoticeData>& type);

    std::vector<std::string> noticeMap; ///< the first that was asked for comes first
};

/// Presents maps that the player has waited for, as soon as they have opened and the home
/// screen is in front; one at a time.
class NoticeManager : public Singleton<NoticeManager>, public engine::Tracked {
public:
    void InitData(); ///< once in a run; later calls do nothing
    void AddNoticeMap(const std::string& mapId);
    bool IsAddNoticeMap(const std::string& mapId); ///< the player waits for it

private:
    void Watch();
    void Check(); ///< every second

    std::shared_ptr<NoticeData> noticeData;
};

} // namespace vistoro
