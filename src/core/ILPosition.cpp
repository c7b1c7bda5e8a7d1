#include "core/ILPosition.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

#include <map>

namespace vistoro {

namespace {

using Place = engine::Vector2 ILPosition::*;

Place PlaceFor(ILLanguage language)
{
    static const std::map<ILLanguage, Place> places { { ILLanguage::Chinese, &ILPosition::Chinese },
        { ILLanguage::ChineseTW, &ILPosition::ChineseTW }, { ILLanguage::Japanese, &ILPosition::Japanese },
        { ILLanguage::Korean, &ILPosition::Korean }, { ILLanguage::French, &ILPosition::French },
        { ILLanguage::German, &ILPosition::German }, { ILLanguage::Russian, &ILPosition::Russian },
        { ILLanguage::Italian, &ILPosition::Italian }, { ILLanguage::Portuguese, &ILPosition::Portuguese },
        { ILLanguage::Spanish, &ILPosition::Spanish }, { ILLanguage::Dutch, &ILPosition::Dutch },
        { ILLanguage::Vietnamese, &ILPosition::Vietnamese }, { ILLanguage::Turkish, &ILPosition::Turkish },
        { ILLanguage::Indonesian, &ILPosition::Indonesian }, { ILLanguage::Polish, &ILPosition::Polish },
        { ILLanguage::Malay, &ILPosition::Malay }, { ILLanguage::Thai, &ILPosition::Thai },
        { ILLanguage::Greek, &ILPosition::Greek }, { ILLanguage::Arabic, &ILPosition::Arabic },
        { ILLanguage::Hebrew, &ILPosition::Hebrew }, { ILLanguage::Swedish, &ILPosition::Swedish },
        { ILLanguage::Danish, &ILPosition::Danish }, { ILLanguage::Finnish, &ILPosition::Finnish },
        { ILLanguage::Icelandic, &ILPosition::Icelandic }, { ILLanguage::Norwegian, &ILPosition::Norwegian } };
    const auto found = places.find(language);
    return found == places.end() ? &ILPosition::English : found->second;
}

} // namespace

void ILPosition::Describe(engine::Type<ILPosition>& type)
{
    type.Base<engine::Component>();
    const std::pair<const char*, Place> places[] = { { "English", &ILPosition::English },
        { "Chinese", &ILPosition::Chinese }, { "ChineseTW", &ILPosition::ChineseTW },
        { "Japanese", &ILPosition::Japanese }, { "Korean", &ILPosition::Korean }, { "French", &ILPosition::French },
        { "German", &ILPosition::German }, { "Russian", &ILPosition::Russian }, { "Italian", &ILPosition::Italian },
        { "Portuguese", &ILPosition::Portuguese }, { "Spanish", &ILPosition::Spanish }, { "Dutch", &ILPosition::Dutch },
        { "Vietnamese", &ILPosition::Vietnamese }, { "Turkish", &ILPosition::Turkish },
        { "Indonesian", &ILPosition::Indonesian }, { "Polish", &ILPosition::Polish }, { "Malay", &ILPosition::Malay },
        { "Thai", &ILPosition::Thai }, { "Greek", &ILPosition::Greek }, { "Arabic", &ILPosition::Arabic },
        { "Hebrew", &ILPosition::Hebrew }, { "Swedish", &ILPosition::Swedish }, { "Danish", &ILPosition::Danish },
        { "Norwegian", &ILPosition::Norwegian }, { "Finnish", &ILPosition::Finnish },
        { "Icelandic", &ILPosition::Icelandic }, { "Filipino", &ILPosition::Filipino } };
    for (const auto& [name, place] : places) {
        type.Field(name, place);
    }
}

void ILPosition::OnCreate()
{
    Move();
    EventMgr::Instance().AddListener<EventChangeLanguage>({ this, &ILPosition::OnChangeLanguage });
}

void ILPosition::Move()
{
    if (const auto rect = engine::RectTransform::Of(&GetObject())) {
        rect->SetAnchoredPosition(this->*PlaceFor(ILUtil::CurrentLanguage()));
    }
}

} // namespace vistoro
