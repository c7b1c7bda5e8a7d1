/*
 * Offers a switch and a style from 1 to 3 for the window that sells props inside a level. Both are
 * read from and written to fields of the current `SROptions` object directly, without `Keep`.
 */
#include "debug/Subjects.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

namespace {

/// How the stores for props look.
struct StoreOptions {
    static void Describe(engine::Type<StoreOptions>& type)
    {
        constexpr const char* Group = "关卡内道具快捷购买弹窗";
        type.Property(
                "EnableCheatItemStoreStyle",
                [](const StoreOptions&) { return SROptions::Current().enableCheatItemStoreStyle; },
                [](StoreOptions&, bool isOn) { SROptions::Current().enableCheatItemStoreStyle = isOn; })
            .Category(Group)
            .Label("是否开启道具购买弹窗样式调试");
        type.Property(
                "ItemStoreShowStyleIndex",
                [](const StoreOptions&) {
                    // Until a style is chosen here, the one from `FirebaseUtil` is shown. After
                    // choosing 2 the console shows 2, whatever `FirebaseUtil` returns.
                    return SROptions::Current().itemStoreShowStyleIndex.value_or(FirebaseUtil::ItemStoreShowStyle());
                },
                [](StoreOptions&, int style) { SROptions::Current().itemStoreShowStyleIndex = style; })
            .Category(Group)
            .Label("道具购买弹窗样式调试")
            .Range(1, 3);
    }
};

} // namespace

void AddStoreOptions()
{
    AddOptions<StoreOptions>();
}

} // namespace vistoro
