#include "engine/text/LocalizedLabel.h"

#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"

namespace engine {

void LocalizedLabel::Describe(Type<LocalizedLabel>& type)
{
    type.Base<Component>();
    type.Field("key", &LocalizedLabel::key);
}

void LocalizedLabel::Write(const Ref<Label>& label, std::function<std::string()> compose)
{
    Ref<LocalizedLabel> writer = label->GetComponent<LocalizedLabel>();
    if (!writer) {
        writer = label->GetObject().AddComponent<LocalizedLabel>();
    }
    writer->compose = std::move(compose);
    writer->Show();
}

void LocalizedLabel::SetKey(std::string value)
{
    key = std::move(value);
    compose = nullptr;
    Show();
}

void LocalizedLabel::AfterRead()
{
    Show();
}

void LocalizedLabel::OnCreate()
{
    Texts::LanguageChanged().Add({ this, &LocalizedLabel::Show });
    if (shownLanguage != Texts::Language()) {
        Show();
    }
}

void LocalizedLabel::OnDestroy()
{
    Texts::LanguageChanged().Remove({ this, &LocalizedLabel::Show });
}

void LocalizedLabel::Show()
{
    const Ref<Label> label = GetComponent<Label>();
    if (label && (compose || !key.empty())) {
        shownLanguage = Texts::Language();
        label->SetText(compose ? compose() : Texts::Get(key));
    }
}

} // namespace engine
