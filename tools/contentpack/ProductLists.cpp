#include "contentpack/ProductLists.h"

#include "core/GameTypes.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <set>

namespace contentpack {

using engine::Json;

namespace {

[[noreturn]] void Fail(const Json& row, const std::string& what)
{
    throw engine::FormatFailure(row.Where() + ": " + what);
}

std::string TextOf(const Json& row, const char* name)
{
    if (!row[name].IsText()) {
        Fail(row, std::string("a product needs its '") + name + "'");
    }
    return row[name].ToText();
}

/// What is misspelt would be sold for nothing, or give nothing.
void CheckMembers(const Json& row)
{
    constexpr std::string_view Members[] = { "name", "id", "type", "price", "gives", "icon" };
    for (const auto& [name, value] : row.Fields()) {
        if (std::ranges::find(Members, name) == std::end(Members)) {
            Fail(value, "a product has no '" + name + "'");
        }
    }
    if (!row["price"].IsNumber()) {
        Fail(row, "a product needs a number as its 'price'");
    }
    const auto& props = engine::EnumMembersOf<vistoro::PropsType>();
    for (const auto& [prop, count] : row["gives"].Fields()) {
        if (std::ranges::find(props, prop, [](const auto& known) { return known.first; }) == props.end()) {
            Fail(count, "a product can't give '" + prop + "'");
        }
    }
}

/// Every product has something to show, and be it no coins at all.
Json BonusOf(const Json& row)
{
    Json::List items;
    for (const auto& [id, count] : row["gives"].Fields()) {
        items.push_back(Json::Members { { "id", id }, { "num", count } });
    }
    if (items.empty()) {
        items.push_back(Json::Members { { "id", "Coin" }, { "num", 0 } });
    }
    return items;
}

} // namespace

ProductLists::ProductLists(const Json& table)
{
    std::set<std::string> ids;
    for (const Json& row : table.Items()) {
        CheckMembers(row);
        const std::string name = TextOf(row, "name");
        std::string id = name;
        std::replace(id.begin(), id.end(), '_', '.');
        if (row["id"].IsText()) {
            id = row["id"].ToText();
        }
        if (!ids.insert(id).second) {
            Fail(row, "'" + id + "' is sold twice");
        }
        const std::string android = "zq.a." + id, ios = "zq.i." + id;
        const Json type = row["type"].IsText() ? row["type"] : Json("Consumable");
        shown.Append(Json::Members { { "name", name }, { "androidID", android }, { "iosID", ios }, { "type", type },
            { "price", row["price"] }, { "itemIcon", TextOf(row, "icon") }, { "bonus", BonusOf(row) } });
        sold.Append(Json::Members { { "ProductName", name }, { "Type", type }, { "GooglePlayProductId", android },
            { "AppStoreProductId", ios }, { "Price", row["price"] } });
    }
}

} // namespace contentpack
