#pragma once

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
        fi, _is, fil;

    std::string GetData() const; ///< in the game's language, else in English
    std::string GetIL() const; ///< may be empty
    std::string ToString() const;

    /// The letters in the order in which they are drawn. Works by whole letters, not bytes.
    static std::string ReverseCharacter(std::string_view text);
};

} // namespace vistoro
