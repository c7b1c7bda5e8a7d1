#include "engine/json/JsonConvert.h"

namespace engine {

namespace {

/// Whether the flavour knows this member at all.
bool Takes(const Field& field, JsonFlavour flavour)
{
    if (field.type->IsLeftOut(flavour)) {
        return false;
    }
    switch (flavour) {
    case JsonFlavour::Record:
        return field.inJson && field.isPublic;
    case JsonFlavour::Compact:
        return field.inJson && !field.isProperty && (field.isPublic || field.setByData);
    case JsonFlavour::Template:
        return true;
    }
    return false;
}

/// Data written by hand has typing errors; "type" names the class and is no member.
void ReportUnknownMembers(const TypeInfo& type, const Json& data, ReferenceResolver& resolver)
{
    for (const auto& [name, value] : data.Fields()) {
        bool isKnown = name == "type";
        type.VisitFields(nullptr, [&](const Field& field, void*) { isKnown |= field.name == name && !field.readOnly; });
        if (!isKnown) {
            resolver.Report(value, "there is no member '" + name + "'");
        }
    }
}

} // namespace

Json WriteObject(const TypeInfo& type, const void* object, const JsonContext& context)
{
    Json::Members members;
    type.VisitFields(const_cast<void*>(object), [&](const Field& field, void* part) {
        if (!Takes(field, context.flavour)) {
            return;
        }
        if (const void* member = field.Address(part)) {
            members.emplace_back(field.name, field.type->Write(member, context));
            return;
        }
        const auto variable = field.type->MakeVariable();
        field.Get(part, variable.get());
        members.emplace_back(field.name, field.type->Write(variable.get(), context));
    });
    return members;
}

void ReadObject(const TypeInfo& type, void* object, const Json& data, const JsonContext& context)
{
    if (!data.IsObject()) {
        throw FormatFailure("An object is expected for " + type.Name());
    }
    if (context.flavour == JsonFlavour::Template && context.resolver != nullptr) {
        ReportUnknownMembers(type, data, *context.resolver);
    }
    type.VisitFields(object, [&](const Field& field, void* part) {
        const Json* member = data.Find(field.name);
        if (member == nullptr || field.readOnly || !Takes(field, context.flavour)) {
            return;
        }
        try {
            if (void* target = field.Address(part)) {
                field.type->Read(target, *member, context);
                return;
            }
            const auto variable = field.type->MakeVariable();
            field.Get(part, variable.get());
            field.type->Read(variable.get(), *member, context);
            field.Set(part, variable.get());
        } catch (const FormatFailure& failure) {
            const std::string message = field.name + ": " + failure.what();
            if (context.resolver == nullptr) {
                throw FormatFailure(message);
            }
            context.resolver->Report(*member, message); // a template loses the one member only
        }
    });
}

void RedirectFields(const TypeInfo& type, void* object, const std::function<Tracked*(Tracked*)>& change)
{
    type.VisitFields(object, [&](const Field& field, void* part) {
        if (void* member = field.Address(part)) {
            field.type->Redirect(member, change);
        }
    });
}

} // namespace engine
