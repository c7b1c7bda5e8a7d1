#pragma once

#include "engine/types/Callback.h"

#include <any>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace vistoro {

/// What a view is shown with: values of any kind, in the order that the view asks for.
///
///     ViewMgr::Instance()->ShowView<ChestView>({ .data = ViewDatas::Of("chest_title", 3, chest, closed) });
///
///     titleILKey = datas.Get<std::string>(0); // texts of every kind arrive as std::string
///     speed = datas.Get<float>(1); // numbers convert
///     source = datas.Get<engine::Ref<engine::Component>>(2); // a reference fits every base of its object
///     action = datas.Get<engine::Action>(3); // what can be called without arguments
///     count = datas.Get<int>(4, 1); // not given: 1
///     isNew = datas.Get<bool>(0); // a text is no bool: false, and an error line
///
/// All else arrives as the very type that was handed in.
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
    /// Whether `Get` finds a value of this type here.
    template <class V> bool Has(std::size_t index) const { return Find<V>(index).has_value(); }
    /// The value at this place, or `otherwise` when there is none.
    template <class V> V Get(std::size_t index, V otherwise = {}) const
    {
        if (std::optional<V> found = Find<V>(index)) {
            return *std::move(found);
        }
        if (index < values.size() && values[index].has_value()) {
            TellOfWrongType(index, typeid(V));
        }
        return otherwise;
    }

    template <class V> void Add(V value)
    {
        if constexpr (std::is_same_v<V, std::nullptr_t>) {
            values.emplace_back();
        } else if constexpr (IsInteger<V>) {
            values.emplace_back(static_cast<std::int64_t>(value));
        } else if constexpr (std::is_floating_point_v<V>) {
            values.emplace_back(static_cast<double>(value));
        } else if constexpr (std::is_convertible_v<V, std::string_view>) {
            values.emplace_back(std::string(std::string_view(value)));
        } else if constexpr (std::is_convertible_v<V, Object>) {
            values.emplace_back(Object(value));
        } else if constexpr (std::is_invocable_v<V>) {
            values.emplace_back(engine::Action(std::move(value)));
        } else {
            values.emplace_back(std::move(value));
        }
    }

private:
    using Object = engine::Ref<engine::Tracked>;
    template <class V> static constexpr bool IsInteger = std::is_integral_v<V> && !std::is_same_v<V, bool>;

    template <class V> std::optional<V> Find(std::size_t index) const
    {
        const std::any* value = index < values.size() ? &values[index] : nullptr;
        if constexpr (IsInteger<V> || std::is_floating_point_v<V>) {
            if (const auto* whole = std::any_cast<std::int64_t>(value)) {
                return static_cast<V>(*whole);
            }
            if (const auto* decimal = std::any_cast<double>(value)) {
                return static_cast<V>(*decimal);
            }
        } else if constexpr (std::is_convertible_v<V, Object>) {
            const auto* object = std::any_cast<Object>(value);
            const V fitting = object ? CastTo(V(), *object) : V();
            if (object != nullptr && (fitting || !*object)) {
                return fitting; // empty when the object is gone
            }
        } else if (const auto* found = std::any_cast<V>(value)) {
            return *found;
        }
        return {};
    }
    template <class T> static engine::Ref<T> CastTo(const engine::Ref<T>&, const Object& object)
    {
        return dynamic_cast<T*>(object.Get());
    }
    void TellOfWrongType(std::size_t index, const std::type_info& wanted) const;

    std::vector<std::any> values;
};

} // namespace vistoro
