/*
 * Turns values into JSON data and back, with separate rules for vectors, colours, dates, enums,
 * lists, maps, records, references and actions. Lists and maps hand each part to the rules of its
 * own type with the same context, so nested values recurse. Names of objects, operations and theme
 * colours go through the context's resolver, which may be null. The `Redirect` functions walk
 * through values in a similar way, but swap the targets of references instead of reading data.
 */
#include "engine/types/ValueType.h"

#include "engine/app/Clock.h"

#include <charconv>

namespace engine {

std::shared_ptr<void> ValueType::MakeVariable() const
{
    // A `shared_ptr<void>` cannot know how to delete its value, so the deleter calls back into
    // this object, which must outlive the variable.
    return { Make(), [this](void* value) { Delete(value); } };
}

template const ValueType& ValueTypeOf<bool>();
template const ValueType& ValueTypeOf<int>();
template const ValueType& ValueTypeOf<std::int64_t>();
template const ValueType& ValueTypeOf<float>();
template const ValueType& ValueTypeOf<double>();
template const ValueType& ValueTypeOf<std::string>();
template const ValueType& ValueTypeOf<Vector2>();
template const ValueType& ValueTypeOf<Vector3>();
template const ValueType& ValueTypeOf<Rect>();
template const ValueType& ValueTypeOf<Color>();
template const ValueType& ValueTypeOf<DateTime>();
template const ValueType& ValueTypeOf<Actions>();
template const ValueType& ValueTypeOf<std::vector<int>>();
template const ValueType& ValueTypeOf<std::vector<float>>();
template const ValueType& ValueTypeOf<std::vector<std::string>>();
template const ValueType& ValueTypeOf<std::vector<Vector2>>();

namespace detail {

Json WriteFloat(float value)
{
    // A float printed as a double shows digits that nobody wrote (0.1 -> 0.10000000149).
    char text[32];
    // `to_chars` gives the shortest text that reads back as the same float; parsing it as a double
    // gives the double nearest to that text, here 0.1.
    const auto end = std::to_chars(text, text + sizeof text, value).ptr;
    double number = value;
    std::from_chars(text, end, number);
    return number;
}

Json WriteVector(std::span<const float> parts, const char* names)
{
    Json::Members members;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        members.emplace_back(std::string(1, names[i]), WriteFloat(parts[i]));
    }
    return members;
}

// A list is read by position, an object by the letters in `names`, which needs one for each part.
// Parts that the data lacks keep their value: [5] sets only the first one. Surplus items are
// ignored, but null in place of the whole vector raises.
void ReadVector(std::span<float> parts, const char* names, const Json& data)
{
    // What is no number (0 / 0) was written as null. It must not make the whole record unreadable.
    const auto read = [](float& part, const Json& number) {
        part = number.IsNull() ? 0 : static_cast<float>(number.ToNumber());
    };
    if (data.IsList()) {
        for (std::size_t i = 0; i < parts.size() && i < data.Items().size(); ++i) {
            read(parts[i], data.Items()[i]);
        }
    } else if (data.IsObject()) {
        for (std::size_t i = 0; i < parts.size(); ++i) {
            if (const Json* part = data.Find(std::string_view(names + i, 1))) {
                read(parts[i], *part);
            }
        }
    } else {
        throw FormatFailure("A vector is expected");
    }
}

Json RectType::Write(const void* value, const JsonContext&) const
{
    const Rect& rect = In(value);
    return Json::Members { { "x", WriteFloat(rect.x) }, { "y", WriteFloat(rect.y) },
        { "width", WriteFloat(rect.width) }, { "height", WriteFloat(rect.height) } };
}

void RectType::Read(void* value, const Json& data, const JsonContext&) const
{
    Rect& rect = Out(value);
    if (data.IsList()) {
        // The span covers four floats from `x` on, so `Rect` must keep x, y, width and height side
        // by side in this order. Only lists get here, so the letters are not looked up.
        ReadVector(std::span(&rect.x, 4), "xywh", data);
        return;
    }
    const std::pair<const char*, float*> parts[] = { { "x", &rect.x }, { "y", &rect.y }, { "width", &rect.width },
        { "height", &rect.height } };
    for (const auto& [name, part] : parts) {
        if (const Json* number = data.Find(name)) {
            *part = static_cast<float>(number->ToNumber());
        }
    }
}

Color ReadColor(const Json& data, const JsonContext& context)
{
    Color color;
    if (!data.IsText()) {
        ReadVector(std::span(&color.r, 4), "rgba", data);
        return color;
    }
    const std::string text = data.ToText();
    if (text.starts_with('#') && (text.size() == 7 || text.size() == 9)) {
        std::uint32_t number = 0;
        const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), number, 16);
        // All digits must be used up: "#12345g" stops at the g and is then tried as a theme
        // colour.
        if (error == std::errc() && end == text.data() + text.size()) {
            if (text.size() == 7) {
                // Six digits get full alpha: "#ff8000" becomes 0xff8000ff, which the shifts split
                // into 255, 128, 0 and 255, or about 1, 0.5, 0 and 1.
                number = number << 8 | 0xff;
            }
            const auto part = [number](int shift) { return static_cast<float>(number >> shift & 0xff) / 255.0f; };
            return { part(24), part(16), part(8), part(0) };
        }
    }
    if (context.resolver != nullptr) {
        if (const auto known = context.resolver->ResolveColor(text)) {
            return *known;
        }
    }
    throw FormatFailure("There is no colour '" + text + "'");
}

Json WriteDate(const DateTime& time)
{
    // The offset is taken at the date's own moment, not the present one, since a zone's offset can
    // change within a year. "None" has no such moment and gets 0.
    const bool isLocal = time.GetKind() == DateTime::Kind::Local && !time.IsNone();
    return time.ToIso(isLocal ? Calendar::OffsetMinutes(Calendar::ToUtc(time)) : 0);
}

DateTime ReadDate(const Json& data)
{
    if (data.IsNull()) {
        return {};
    }
    bool hadOffset = false;
    const auto time = DateTime::FromIso(data.ToText(), &hadOffset);
    if (!time) {
        throw FormatFailure("'" + data.ToText() + "' is no date");
    }
    // The first moment of all means "none" in every zone and must not be shifted.
    if (time->Ticks() < DateTime::TicksPerDay) {
        // With an offset, anything this early counts as none. Without one, a time later in the
        // first day is kept unshifted.
        return time->IsNone() || hadOffset ? DateTime() : *time;
    }
    // A date that names no zone is taken as local, while one with an offset is converted to local
    // time.
    if (time->GetKind() == DateTime::Kind::Unspecified) {
        return time->As(DateTime::Kind::Local);
    }
    return hadOffset ? Calendar::ToLocal(*time) : *time;
}

std::int64_t CheckRange(std::int64_t value, std::int64_t minimum, std::int64_t maximum)
{
    // Both limits are allowed: for 0 to 255, the value 255 passes and 256 raises.
    if (value < minimum || value > maximum) {
        throw FormatFailure("The number " + std::to_string(value) + " is out of range");
    }
    return value;
}

Json EnumRules::Write(const void* value, const JsonContext&) const
{
    return Number(value);
}

void EnumRules::Read(void* value, const Json& data, const JsonContext&) const
{
    std::int64_t number = 0;
    // Null gives 0, a known name its number. Everything else goes through `ToInteger`, and the
    // result is not compared with the members, so a number without a name gets through.
    if (!data.IsNull()) {
        const auto members = EnumMembers();
        const std::string name = data.IsText() ? data.ToText() : "";
        const auto named =
            std::find_if(members.begin(), members.end(), [&](const auto& member) { return member.first == name; });
        number =
            named != members.end() ? named->second : data.ToInteger(); // raises for texts that are no number either
    }
    SetNumber(value, number);
}

Json ListRules::Write(const void* value, const JsonContext& context) const
{
    Json::List items;
    Visit(value, [&](const void* item) { items.push_back(Item().Write(item, context)); });
    return items;
}

void ListRules::Read(void* value, const Json& data, const JsonContext& context) const
{
    if (!data.IsList() && !data.IsNull()) {
        throw FormatFailure("A list is expected");
    }
    // Each call of the lambda moves `next` on, so `Fill` must not call it more often than the size
    // it is given.
    auto next = data.Items().begin();
    Fill(value, data.Items().size(), [&](void* item) { Item().Read(item, *next++, context); });
}

void ListRules::Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const
{
    // Sets are left alone: an element's place depends on its value, so changing it inside the set
    // would break lookups.
    if (!IsSet()) {
        Visit(value, [&](const void* item) { Item().Redirect(const_cast<void*>(item), change); });
    }
}

Json MapRules::Write(const void* value, const JsonContext& context) const
{
    Json::Members members;
    Visit(value, [&](std::string key, const void* entry) {
        members.emplace_back(std::move(key), Value().Write(entry, context));
    });
    return members;
}

void MapRules::Read(void* value, const Json& data, const JsonContext& context) const
{
    if (!data.IsObject() && !data.IsNull()) {
        throw FormatFailure("An object is expected");
    }
    auto next = data.Fields().begin();
    Fill(value, data.Fields().size(), [&](void* key, void* entry) {
        // Keys are text in JSON, so each is wrapped as a JSON text and read by the key type's own
        // rules. `next` moves on only after both halves are read.
        Key().Read(key, Json(next->first), context);
        Value().Read(entry, next->second, context);
        ++next;
    });
}

void MapRules::Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const
{
    Visit(value, [&](const std::string&, const void* entry) { Value().Redirect(const_cast<void*>(entry), change); });
}

Json RecordRules::Write(const void* value, const JsonContext& context) const
{
    return WriteObject(*Class(), value, context);
}

void RecordRules::Read(void* value, const Json& data, const JsonContext& context) const
{
    if (data.IsNull()) {
        // Null resets the record to a freshly made value. The temporary lives until the end of
        // this statement, so the pointer holds during the copy.
        Copy(MakeVariable().get(), value);
    } else {
        ReadObject(*Class(), value, data, context);
    }
}

void RecordRules::Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const
{
    RedirectFields(*Class(), value, change);
}

void ReferenceRules::Read(void* value, const Json& data, const JsonContext& context) const
{
    // Without a resolver the old target stays, even for null data. With one, null empties the
    // reference, and `Accepts` lets the resolver pass over candidates of the wrong class.
    if (context.resolver != nullptr) {
        SetTarget(value, data.IsNull() ? nullptr : context.resolver->Resolve(data, [this](Tracked* candidate) {
            return Accepts(candidate);
        }));
    }
}

void ReferenceRules::Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const
{
    // `change` is called only for a reference that has a target; empty ones stay empty.
    if (Tracked* target = Target(value)) {
        SetTarget(value, change(target));
    }
}

void ActionsType::Read(void* value, const Json& data, const JsonContext& context) const
{
    Actions& actions = Out(value);
    // The old actions go first, so without a resolver the list ends up empty, unlike a reference,
    // which keeps its target. Entries that resolve to no living target are dropped, and the rest
    // keep their order.
    actions.named.clear();
    for (const Json& entry : data.Items()) {
        if (context.resolver != nullptr) {
            if (NamedAction action = context.resolver->ResolveAction(entry); action.target) {
                actions.named.push_back(std::move(action));
            }
        }
    }
}

void ActionsType::Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const
{
    for (NamedAction& action : Out(value).named) {
        // `Get` gives null for a destroyed target, so `change` sees only living ones. The
        // operation's name is not touched.
        if (Tracked* target = action.target.Get()) {
            action.target = change(target);
        }
    }
}

} // namespace detail

} // namespace engine
