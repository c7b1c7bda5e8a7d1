#include "level/OneGoMapLevel.h"

#include "core/ViewMgr.h"

namespace vistoro {

void OneGoMapLevel::OnSceneLoaded()
{
    MapLevelBase::OnSceneLoaded();
    findCount = 0;
}

void OneGoMapLevel::OnUnLoadLeveled()
{
    MapLevelBase::OnUnLoadLeveled();
    hidden.clear();
}

bool OneGoMapLevel::Take(const engine::Ref<engine::Object>& item)
{
    const bool wasHidden = std::erase(hidden, item) > 0;
    findCount += wasHidden ? 1 : 0;
    return wasHidden;
}

void OneGoMapLevel::TellFind(const Find& find, const engine::Action& seen) const
{
    if (IsPassed()) {
        ViewMgr::Instance()->ForgetLoading(); // a view that another finger has just opened would cover the end
    }
    TakeAway(find);
    ShowFind(find, seen);
}

} // namespace vistoro
