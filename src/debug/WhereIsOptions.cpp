/*
 * Offers the Where-is switches as one debug group: four fields of the debug data and two
 * operations on the card data. AddWhereIsOptions hands the class to AddOptions, Describe names the
 * entries, and both operations go through Cards, which asks NativeDataManager for the data at each
 * call instead of holding on to it.
 */
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "debug/Subjects.h"

namespace vistoro {

namespace {

/// Which map and which character the Where-is levels take, and the cards that they win.
class WhereIsOptions {
public:
    static void Describe(engine::Type<WhereIsOptions>& type)
    {
        constexpr const char* Group = "WhereIs模式";
        using Data = SROptions::DeBugData;
        // The field is auto so that members of different types can pass through one helper, which
        // gives each the same category.
        const auto add = [&type](const char* name, auto field, const char* label) {
            Kept(type, name, field).Category(Group).Label(label);
        };
        add("IsWhereIsAllPoint", &Data::showWhereIsAllPoint, "显示whereIs所有的点位");
        add("WhereIsShowMapId", &Data::whereIsShowMapId, "显示whereIs固定的地图");
        add("WhereIsShowPointAnimation", &Data::whereIsShowPointAnimation, "显示whereIs固定的人物");
        add("IsWhereIsPointAnimation", &Data::IsWhereIsPointAnimation, "显示whereIs固定的动画");
        type.Operation("CollectionAllCard", &WhereIsOptions::CollectionAllCard)
            .Category(Group)
            .Label("收集whereIs的所有卡片");
        type.Operation("RefreshCard", &WhereIsOptions::RefreshCard).Category(Group).Label("刷新whereIs的收集卡片");
    }

private:
    static std::shared_ptr<WhereIsItemViewData> Cards()
    {
        return NativeDataManager::GetNativeData<WhereIsItemViewData>();
    }
    void CollectionAllCard() { Cards()->CollectionAllCard(); }
    void RefreshCard() { Cards()->RefreshCard(); }
};

} // namespace

void AddWhereIsOptions()
{
    AddOptions<WhereIsOptions>();
}

} // namespace vistoro
