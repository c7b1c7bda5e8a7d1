#include "engine/render/Look.h"

#include "engine/types/Type.h"

namespace engine {

void Look::Describe(Type<Look>& type)
{
    type.Base<DataAsset>();
    type.Field("kind", &Look::kind);
    type.Field("values", &Look::values);
    type.Field("countsInWorldUnits", &Look::countsInWorldUnits);
}

Look::Look(std::string kind) : kind(std::move(kind))
{
    AddNeutralValues();
}

void Look::AddNeutralValues()
{
    const Vector4 full { 1, 0, 0, 0 };
    if (kind == "GrayPicture") {
        values.try_emplace("_Gray", full);
    } else if (kind == "FadingParticles") {
        values.try_emplace("_A", full);
    }
}

Ref<Look> Look::Create(std::string kind)
{
    return KeepAsset(std::make_unique<Look>(std::move(kind)));
}

Ref<Look> Look::Copy() const
{
    const Ref<Look> copy = Create(kind);
    copy->SetName(Name());
    copy->values = values;
    copy->countsInWorldUnits = countsInWorldUnits;
    return copy;
}

Vector4 Look::GetVector(std::string_view name, Vector4 missing) const
{
    const auto value = values.find(std::string(name));
    return value == values.end() ? missing : value->second;
}

void Look::SetVector(std::string_view name, Vector4 value)
{
    values.insert_or_assign(std::string(name), value);
    ++version;
}

} // namespace engine
