#pragma once

#include "engine/types/Callback.h"

#include <any>
#include <string>
#include <string_view>
#include <vector>

namespace vistoro {

/// What a view is shown with: values of any kind, in the order that the view asks for.
///
///     ViewMgr::Instance()->ShowView<DialogView>(ViewDatas::Of("title", "content", yes, no));
///     titleILKey = datas.Get<std::string>(0);
///
/// Texts of every kind arrive as `std::string`, and what can be called without
/// arguments as `engine::Action`.
class ViewDatas {
public:
    ViewDatas() = default;
    template <class... V> static ViewDatas Of(V... values)
    {
        ViewDatas datas;
        (datas.Add(std::move(values)), ...);
        return datas;
    }

    std::size_t Count() const { return values.size(); }
    template <class V> bool Has(std::size_t index) const
    {
        return index < values.size() && std::any_cast<V>(&values[index]) != nullptr;
    }
    /// The value at this place, or `otherwise` when there is none of this type.
    template <class V> V Get(std::size_t index, V otherwise = {}) const
    {
        return Has<V>(index) ? *std::any_cast<V>(&values[index]) : std::move(otherwise);
    }

    template <class V> void Add(V value)
    {
        if constexpr (std::is_same_v<V, std::nullptr_t>) {
            values.emplace_back();
        } else if constexpr (std::is_convertible_v<V, std::string_view>) {
            values.emplace_back(std::string(std::string_view(value)));
        } else if constexpr (std::is_invocable_v<V>) {
            values.emplace_back(engine::Action(std::move(value)));
        } else {
            values.emplace_back(std::move(value));
        }
    }

private:
    std::vector<std::any> values;
};

} // namespace vistoro
