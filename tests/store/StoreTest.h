#pragma once

#include "Game.h"
#include "core/ViewMgr.h"
#include "data/DataTest.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/LocalStoreFront.h"
#include "store/IAPManager.h"

namespace vistoro::test {

/// The player's data, the views, and the test store.
class StoreTest : public DataTest {
protected:
    StoreTest()
    {
        RegisterGameTypes();
        settings.outcome = Talvo::LocalStoreFront::Approve;
    }
    /// Starts the program on what the data folder holds. The store has not answered yet.
    void BeginWithStore()
    {
        Begin();
        Talvo::LocalCloudBackend::Instance().settings.userId = "me";
        engine::Instantiate(engine::Assets::LoadNow<engine::Template>("Game/ViewRoot"));
        ViewMgr::Instance()->InitViewMgr(false);
        Store().settings = settings;
        IAPManager::Instance().Touch();
        TalvoSDKService::Instance().InitService({});
    }
    void Open()
    {
        BeginWithStore();
        ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsIAPReady(); }));
        Step(60); // what the store has kept for the player arrives
    }
    /// Until the player can go on.
    void Buy(const std::string& product, engine::Callback<void(const std::string&)> success = {})
    {
        TalvoSDKService::Instance().BuyProduct(product, std::move(success));
        ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::TryGetCurrentProductId().empty(); }));
        Step(2);
    }
    template <class View> engine::Ref<View> Await()
    {
        EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<View>(); }));
        Step(60); // it has moved in
        return ViewMgr::Instance()->GetView<View>();
    }
    static Talvo::LocalStoreFront& Store() { return Talvo::LocalStoreFront::Instance(); }

    Talvo::StoreSettings settings; ///< from the next start on
};

} // namespace vistoro::test
