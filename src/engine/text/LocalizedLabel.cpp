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

void LocalizedLabel::SetKey(std::string value)
{
    key = std::move(value);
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
    if (label && !key.empty()) {
        shownLanguage = Texts::Language();
        label->SetText(Texts::Get(key));
    }
}

} // namespace engine
