/*
 * Labels each toggle with a language name and makes it switch the language of Texts. Toggle, name
 * and code belong together by their index, so the three lists must match.
 */
#include "showcase/LanguageChoice.h"

#include "engine/text/Label.h"
#include "engine/text/ReadingOrder.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"
#include "engine/ui/Toggle.h"

namespace showcase {

using namespace engine;

void LanguageChoice::Describe(Type<LanguageChoice>& type)
{
    type.Base<Component>();
    type.Field("toggles", &LanguageChoice::toggles);
    type.Field("codes", &LanguageChoice::codes);
    type.Field("names", &LanguageChoice::names);
}

void LanguageChoice::OnStart()
{
    for (std::size_t i = 0; i < toggles.size(); ++i) {
        // A list of names or codes shorter than the toggles makes at() throw here.
        toggles[i]->GetObject().FindComponent<Label>()->SetText(ToDrawingOrder(names.at(i)));
        toggles[i]->onChanged.Add({ this, [code = codes.at(i)](bool isOn) {
                                       // A toggle that goes off reports too, and must not set its
                                       // language.
                                       if (isOn) {
                                           Texts::SetLanguage(code);
                                       }
                                   } });
    }
}

} // namespace showcase
