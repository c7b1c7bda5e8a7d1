#pragma once

#include "engine/types/OrderedMap.h"

#include <string>
#include <string_view>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// A name in every language, as level files carry it. The members are those of the files.
class ILData {
public:
    static void Describe(engine::Type<ILData>& type);

    std::string en, fr, jp, ko, pt, es, de, ru, it, zh_CN, zh_TW, nl, vi, tr, id, pl, ms, th, el, ar, he, sv, da, no,
        fi, _is, fil, pt_BR, cs, uk;

    std::string GetData() const; ///< in the game's language, else in English
    std::string GetIL() const; ///< may be empty
    std::string ToString() const;
    /// What the game calls this thing; its id when the list has no name for it.
    static std::string NameOf(const engine::OrderedMap<std::string, ILData>& names, const std::string& id);

    /// The letters in the order in which they are drawn. Works by whole letters, not bytes.
    static std::string ReverseCharacter(std::string_view text);
};

} // namespace vistoro
