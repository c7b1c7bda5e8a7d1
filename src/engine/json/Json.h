#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

/// A tree of values as JSON knows them, for texts without a class of their own
/// and as the middle step of reading and writing described classes. Members
/// keep their order. The library that parses and prints stays in the source.
class Json {
public:
    using List = std::vector<Json>;
    using Members = std::vector<std::pair<std::string, Json>>;

    // All in the source, copies and moves too: every file that includes this
    // one would compile them again.
    Json() noexcept;
    Json(std::nullptr_t);
    Json(bool value);
    Json(int value);
    Json(std::int64_t value);
    Json(std::uint64_t value); ///< equals the same number made from a signed one
    Json(double value);
    Json(const char* value);
    Json(std::string value);
    Json(List value);
    Json(Members value);
    Json(const Json& other);
    Json(Json&& other) noexcept;
    Json& operator=(const Json& other);
    Json& operator=(Json&& other) noexcept;
    ~Json();

    static Json Object();
    static Json Array();

    /// Raises `FormatFailure` with line and column. Comments are allowed, since
    /// the shipped templates are written by hand. With the text's `source` every
    /// value remembers where it stood, and takes that along wherever it is copied.
    static Json Parse(std::string_view text, std::string_view source = {});
    /// "templates/Widgets/PrimaryButton.json:12", or empty.
    std::string Where() const;
    /// On one line, or indented by two spaces. Damaged UTF-8 is replaced.
    std::string Print(bool indented = false) const;

    bool IsNull() const;
    bool IsBool() const;
    bool IsNumber() const;
    bool IsText() const;
    bool IsList() const;
    bool IsObject() const;

    /// Conversions as generous as JSON readers are: 0/1 serve as bool, a fraction
    /// is cut to an integer, a number in a text is read. Else `FormatFailure`.
    bool ToBool() const;
    std::int64_t ToInteger() const;
    std::uint64_t ToUnsigned() const;
    double ToNumber() const;
    std::string ToText() const;

    /// The entries of a list; empty for everything else.
    const List& Items() const&;
    /// The members of an object; empty for everything else.
    const Members& Fields() const&;
    /// Not of a value that is gone before a loop over them begins; give it a name.
    const List& Items() const&& = delete;
    const Members& Fields() const&& = delete;
    List& EditItems(); ///< turns this value into a list when it is none
    Members& EditFields(); ///< turns this value into an object when it is none

    /// The member with this name, or none. The last one wins when a name repeats.
    const Json* Find(std::string_view name) const;
    Json* Find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).Find(name)); }
    /// The member with this name, or a null value.
    const Json& operator[](std::string_view name) const&;
    Json operator[](std::string_view name) &&;
    void Set(std::string_view name, Json member);
    void Append(Json item);

    bool operator==(const Json& other) const;

private:
    friend class JsonBuilder;
    void PrintTo(std::string& out, int level) const; // level -1: all on one line

    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, List, Members> value;
    std::uint32_t source = 0, line = 0; // 0: not read from a named text
};

} // namespace engine
