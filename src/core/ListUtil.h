#pragma once

#include <algorithm>
#include <vector>

namespace vistoro {

/// Look-ups on lists that answer with an empty value instead of failing.
struct ListUtil {
    /// The place of the first element that fits, or -1.
    template <class T, class Predicate> static int Find(const std::vector<T>& list, const Predicate& fits)
    {
        const auto found = std::find_if(list.begin(), list.end(), fits);
        return found == list.end() ? -1 : static_cast<int>(found - list.begin());
    }
    template <class T> static T GetElement(const std::vector<T>& list, int index)
    {
        return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : T();
    }
    template <class T> static T LastOneOrDef(const std::vector<T>& list) { return list.empty() ? T() : list.back(); }
};

} // namespace vistoro
