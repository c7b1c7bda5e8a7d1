#include "engine/json/Json.h"

#include "engine/types/Failure.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <deque>
#include <limits>
#include <mutex>

namespace engine {

namespace {

/// The names of all texts whose values remember their place. Templates are few
/// and read again under the same name, so the list stays short. Any thread.
class Sources {
public:
    static std::uint32_t Number(std::string_view name)
    {
        const std::lock_guard lock(mutex);
        const auto known = std::find(names.begin(), names.end(), name);
        if (known != names.end()) {
            return static_cast<std::uint32_t>(known - names.begin()) + 1;
        }
        names.emplace_back(name);
        return static_cast<std::uint32_t>(names.size());
    }
    static std::string Name(std::uint32_t number)
    {
        const std::lock_guard lock(mutex);
        return names[number - 1];
    }

private:
    static inline std::mutex mutex;
    static inline std::deque<std::string> names;
};

/// Reads a text and counts its lines on the way.
struct LineReader {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* place;
    std::uint32_t* line;

    const char& operator*() const { return *place; }
    LineReader& operator++()
    {
        *line += *place == '\n' ? 1 : 0;
        ++place;
        return *this;
    }
    bool operator==(const LineReader& other) const { return place == other.place; }
};

} // namespace

/// Builds our tree while the library reads, without a second tree in between.
class JsonBuilder final : public nlohmann::json_sax<nlohmann::json> {
public:
    Json root;
    std::uint32_t source = 0;
    std::uint32_t line = 1; ///< where the library reads

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(std::int64_t value) override { return Put(value); }
    bool number_unsigned(std::uint64_t value) override { return Put(value); }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(Json::Object()); }
    bool key(std::string& value) override
    {
        open.back()->EditFields().emplace_back(std::move(value), Json());
        keyLine = line;
        return true;
    }
    bool end_object() override { return Close(); }
    bool start_array(std::size_t) override { return Open(Json::Array()); }
    bool end_array() override { return Close(); }
    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) override
    {
        const std::string text =
            error.what(); // "[json.exception.parse_error.101] parse error at line 1, column 2: ..."
        throw FormatFailure(text.substr(text.find("] ") + 2, LongestMessage));
    }

private:
    static constexpr std::size_t LongestMessage = 300; // it quotes the text, which may be one endless word
    static constexpr std::size_t DeepestLevel = 200; // hostile texts must not exhaust the stack later on

    Json* Place()
    {
        if (open.empty()) {
            return &root;
        }
        Json& parent = *open.back();
        return parent.IsObject() ? &parent.EditFields().back().second : &parent.EditItems().emplace_back();
    }
    bool Put(Json value)
    {
        Json* place = Place();
        *place = std::move(value);
        Mark(*place);
        return true;
    }
    void Mark(Json& value) const
    {
        if (source != 0) {
            // The library has looked beyond a number already, so a member stands where its name does.
            value.source = source;
            value.line = !open.empty() && open.back()->IsObject() ? keyLine : line;
        }
    }
    bool Open(Json value)
    {
        if (open.size() == DeepestLevel) {
            throw FormatFailure("The text is nested too deeply");
        }
        Json* place = Place();
        *place = std::move(value);
        Mark(*place);
        open.push_back(place);
        return true;
    }
    bool Close()
    {
        open.pop_back();
        return true;
    }

    std::vector<Json*> open; // stays valid: only the innermost open value grows
    std::uint32_t keyLine = 0;
};

namespace {

void PrintText(const std::string& text, std::string& out)
{
    const bool isPlain =
        std::all_of(text.begin(), text.end(), [](char c) { return c >= ' ' && c < 127 && c != '"' && c != '\\'; });
    if (isPlain) {
        out += '"';
        out += text;
        out += '"';
    } else {
        out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    }
}

template <class Number> void PrintNumber(Number number, std::string& out)
{
    char digits[40];
    const std::string_view text(digits, std::to_chars(digits, digits + sizeof digits, number).ptr - digits);
    out += text;
    if (std::is_floating_point_v<Number> && text.find_first_of(".en") == std::string_view::npos) {
        out += ".0"; // a decimal number stays one
    }
}

[[noreturn]] void ThrowWrongKind(const char* expected)
{
    throw FormatFailure(std::string(expected) + " is expected");
}

} // namespace

Json::Json() noexcept = default;
Json::Json(std::nullptr_t) { }
Json::Json(bool value) : value(value) { }
Json::Json(int value) : value(std::int64_t { value }) { }
Json::Json(std::int64_t value) : value(value) { }
Json::Json(double value) : value(value) { }
Json::Json(const char* value) : value(std::string(value)) { }
Json::Json(std::string value) : value(std::move(value)) { }
Json::Json(List value) : value(std::move(value)) { }
Json::Json(Members value) : value(std::move(value)) { }
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

Json::Json(std::uint64_t number)
{
    if (number <= static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max())) {
        value = static_cast<std::int64_t>(number);
    } else {
        value = number;
    }
}

Json Json::Object()
{
    return Members();
}

Json Json::Array()
{
    return List();
}

Json Json::Parse(std::string_view text, std::string_view source)
{
    if (text.starts_with("\xEF\xBB\xBF")) {
        text.remove_prefix(3);
    }
    JsonBuilder builder;
    constexpr auto Format = nlohmann::json::input_format_t::json;
    bool isSound = false;
    if (source.empty()) {
        isSound = nlohmann::json::sax_parse(text, &builder, Format, true, true);
    } else {
        builder.source = Sources::Number(source);
        const LineReader first { text.data(), &builder.line }, last { text.data() + text.size(), &builder.line };
        isSound = nlohmann::json::sax_parse(first, last, &builder, Format, true, true);
    }
    if (!isSound) {
        throw FormatFailure("The text is not JSON");
    }
    return std::move(builder.root);
}

std::string Json::Where() const
{
    return source == 0 ? "" : Sources::Name(source) + ":" + std::to_string(line);
}

bool Json::IsNull() const
{
    return std::holds_alternative<std::monostate>(value);
}

bool Json::IsBool() const
{
    return std::holds_alternative<bool>(value);
}

bool Json::IsText() const
{
    return std::holds_alternative<std::string>(value);
}

bool Json::IsList() const
{
    return std::holds_alternative<List>(value);
}

bool Json::IsObject() const
{
    return std::holds_alternative<Members>(value);
}

bool Json::operator==(const Json& other) const
{
    return value == other.value;
}

bool Json::IsNumber() const
{
    return std::holds_alternative<std::int64_t>(value) || std::holds_alternative<std::uint64_t>(value)
        || std::holds_alternative<double>(value);
}

bool Json::ToBool() const
{
    if (const bool* truth = std::get_if<bool>(&value)) {
        return *truth;
    }
    if (IsText()) {
        const std::string& text = std::get<std::string>(value);
        if (text == "true" || text == "True") {
            return true;
        }
        if (text == "false" || text == "False") {
            return false;
        }
    }
    return ToNumber() != 0;
}

std::int64_t Json::ToInteger() const
{
    if (const auto* whole = std::get_if<std::int64_t>(&value)) {
        return *whole;
    }
    if (const bool* truth = std::get_if<bool>(&value)) {
        return *truth ? 1 : 0;
    }
    if (const std::string* text = std::get_if<std::string>(&value)) {
        std::int64_t number = 0;
        const char* last = text->data() + text->size();
        if (const auto [end, error] = std::from_chars(text->data(), last, number);
            error == std::errc() && end == last) {
            return number;
        }
    }
    const double number = ToNumber();
    if (!(std::abs(number) < 9.2e18)) {
        ThrowWrongKind("A smaller number");
    }
    return static_cast<std::int64_t>(number);
}

std::uint64_t Json::ToUnsigned() const
{
    if (const auto* large = std::get_if<std::uint64_t>(&value)) {
        return *large;
    }
    const std::int64_t number = ToInteger();
    if (number < 0) {
        ThrowWrongKind("A positive number");
    }
    return static_cast<std::uint64_t>(number);
}

double Json::ToNumber() const
{
    if (const double* number = std::get_if<double>(&value)) {
        return *number;
    }
    if (const auto* whole = std::get_if<std::int64_t>(&value)) {
        return static_cast<double>(*whole);
    }
    if (const auto* large = std::get_if<std::uint64_t>(&value)) {
        return static_cast<double>(*large);
    }
    if (const bool* truth = std::get_if<bool>(&value)) {
        return *truth ? 1 : 0;
    }
    if (const std::string* text = std::get_if<std::string>(&value)) {
        double number = 0;
        const char* last = text->data() + text->size();
        if (const auto [end, error] = std::from_chars(text->data(), last, number);
            error == std::errc() && end == last) {
            return number;
        }
    }
    ThrowWrongKind("A number");
}

std::string Json::ToText() const
{
    if (const std::string* text = std::get_if<std::string>(&value)) {
        return *text;
    }
    if (IsNumber() || IsBool()) {
        return Print();
    }
    ThrowWrongKind("A text");
}

const Json::List& Json::Items() const&
{
    static const List none;
    const List* items = std::get_if<List>(&value);
    return items == nullptr ? none : *items;
}

const Json::Members& Json::Fields() const&
{
    static const Members none;
    const Members* members = std::get_if<Members>(&value);
    return members == nullptr ? none : *members;
}

Json::List& Json::EditItems()
{
    if (!IsList()) {
        value = List();
    }
    return std::get<List>(value);
}

Json::Members& Json::EditFields()
{
    if (!IsObject()) {
        value = Members();
    }
    return std::get<Members>(value);
}

const Json* Json::Find(std::string_view name) const
{
    const Members& members = Fields();
    for (auto member = members.rbegin(); member != members.rend(); ++member) {
        if (member->first == name) {
            return &member->second;
        }
    }
    return nullptr;
}

const Json& Json::operator[](std::string_view name) const&
{
    static const Json none;
    const Json* found = Find(name);
    return found == nullptr ? none : *found;
}

Json Json::operator[](std::string_view name) &&
{
    return std::as_const(*this)[name];
}

void Json::Set(std::string_view name, Json member)
{
    if (const Json* found = Find(name)) {
        const_cast<Json&>(*found) = std::move(member);
    } else {
        EditFields().emplace_back(name, std::move(member));
    }
}

void Json::Append(Json item)
{
    EditItems().push_back(std::move(item));
}

std::string Json::Print(bool indented) const
{
    std::string out;
    PrintTo(out, indented ? 0 : -1);
    return out;
}

void Json::PrintTo(std::string& out, int level) const
{
    const int inner = level < 0 ? -1 : level + 1;
    const auto breakLine = [&](int depth) {
        if (depth >= 0) {
            out += '\n';
            out.append(static_cast<std::size_t>(depth) * 2, ' ');
        }
    };
    const auto printAll = [&](const auto& entries, char open, char close, const auto& printOne) {
        out += open;
        bool isFirst = true;
        for (const auto& entry : entries) {
            if (!isFirst) {
                out += ',';
            }
            isFirst = false;
            breakLine(inner);
            printOne(entry);
        }
        if (!isFirst) {
            breakLine(level);
        }
        out += close;
    };
    if (IsObject()) {
        printAll(Fields(), '{', '}', [&](const auto& member) {
            PrintText(member.first, out);
            out += level < 0 ? ":" : ": ";
            member.second.PrintTo(out, inner);
        });
    } else if (IsList()) {
        printAll(Items(), '[', ']', [&](const Json& item) { item.PrintTo(out, inner); });
    } else if (const std::string* text = std::get_if<std::string>(&value)) {
        PrintText(*text, out);
    } else if (const bool* truth = std::get_if<bool>(&value)) {
        out += *truth ? "true" : "false";
    } else if (const auto* whole = std::get_if<std::int64_t>(&value)) {
        PrintNumber(*whole, out);
    } else if (const auto* large = std::get_if<std::uint64_t>(&value)) {
        PrintNumber(*large, out);
    } else if (const double* number = std::get_if<double>(&value); number != nullptr && std::isfinite(*number)) {
        PrintNumber(*number, out);
    } else {
        out += "null";
    }
}

} // namespace engine
