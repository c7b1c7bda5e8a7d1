#include "engine/render/Look.h"

namespace engine {

Look::Look(std::string kind) : kind(std::move(kind))
{
    if (this->kind == "GrayPicture") {
        SetFloat("_Gray", 1);
    } else if (this->kind == "FadingParticles") {
        SetFloat("_A", 1);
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
    const auto value = values.find(name);
    return value == values.end() ? missing : value->second;
}

void Look::SetVector(std::string_view name, Vector4 value)
{
    values.insert_or_assign(std::string(name), value);
    ++version;
}

} // namespace engine
