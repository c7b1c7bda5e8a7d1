#include "core/ILUtil.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/text/Texts.h"
#include "sdk/ZPVConfig.h"

#include <algorithm>
#include <optional>
#include <string_view>

namespace vistoro {

namespace {

struct State {
    ILLanguage CurrentLanguage = ILLanguage::English;
};

/// By the device's own idea of its language. None: another one, which `SetUnknownLanguage` may find.
std::optional<ILLanguage> SystemLanguage(std::string_view language, std::string_view region)
{
    if (language == "zh") {
        const bool isTraditional = region == "TW" || region == "HK" || region == "MO";
        return isTraditional ? ILLanguage::ChineseTW : ILLanguage::Chinese;
    }
    if (language == "pt" && region == "BR") {
        return ILLanguage::PortugueseBR;
    }
    static constexpr std::pair<std::string_view, ILLanguage> known[] = { { "en", ILLanguage::English },
        { "fo", ILLanguage::English }, { "af", ILLanguage::Afrikaans }, { "ar", ILLanguage::Arabic },
        { "eu", ILLanguage::Basque }, { "be", ILLanguage::Belarusian }, { "bg", ILLanguage::Bulgarian },
        { "ca", ILLanguage::Catalan }, { "cs", ILLanguage::Czech }, { "da", ILLanguage::Danish },
        { "nl", ILLanguage::Dutch }, { "et", ILLanguage::Estonian }, { "fi", ILLanguage::Finnish },
        { "fr", ILLanguage::French }, { "de", ILLanguage::German }, { "el", ILLanguage::Greek },
        { "he", ILLanguage::Hebrew }, { "iw", ILLanguage::Hebrew }, { "hu", ILLanguage::Hungarian },
        { "is", ILLanguage::Icelandic }, { "it", ILLanguage::Italian }, { "ja", ILLanguage::Japanese },
        { "ko", ILLanguage::Korean }, { "lv", ILLanguage::Latvian }, { "lt", ILLanguage::Lithuanian },
        { "no", ILLanguage::Norwegian }, { "nb", ILLanguage::Norwegian }, { "nn", ILLanguage::Norwegian },
        { "pl", ILLanguage::Polish }, { "pt", ILLanguage::Portuguese }, { "ro", ILLanguage::Romanian },
        { "ru", ILLanguage::Russian }, { "sr", ILLanguage::Serbian }, { "sh", ILLanguage::Serbian },
        { "sk", ILLanguage::Slovak }, { "sl", ILLanguage::Slovenian }, { "es", ILLanguage::Spanish },
        { "sv", ILLanguage::Swedish }, { "th", ILLanguage::Thai }, { "tr", ILLanguage::Turkish },
        { "uk", ILLanguage::Ukrainian }, { "vi", ILLanguage::Vietnamese }, { "id", ILLanguage::Indonesian },
        { "in", ILLanguage::Indonesian } };
    const auto* found = std::find_if(
        std::begin(known), std::end(known), [&](const auto& candidate) { return candidate.first == language; });
    return found == std::end(known) ? std::optional<ILLanguage>() : found->second;
}

} // namespace

const std::array<ILUtil::LanguageCode, 76> ILUtil::LanguageCodeMap { {
    { ILLanguage::English, "en" },
    { ILLanguage::Chinese, "zh-CN" },
    { ILLanguage::ChineseTW, "zh-TW" },
    { ILLanguage::Japanese, "ja" },
    { ILLanguage::Korean, "ko" },
    { ILLanguage::French, "fr-FR" },
    { ILLanguage::German, "de-DE" },
    { ILLanguage::Russian, "ru" },
    { ILLanguage::Italian, "it-IT" },
    { ILLanguage::Portuguese, "pt-PT" },
    { ILLanguage::Spanish, "es-ES" },
    { ILLanguage::Dutch, "nl-NL" },
    { ILLanguage::Vietnamese, "vi" },
    { ILLanguage::Turkish, "tr" },
    { ILLanguage::Indonesian, "id" },
    { ILLanguage::Polish, "pl" },
    { ILLanguage::Malay, "ms" },
    { ILLanguage::Thai, "th" },
    { ILLanguage::Greek, "el" },
    { ILLanguage::Arabic, "ar" },
    { ILLanguage::Hebrew, "he" },
    { ILLanguage::Swedish, "sv-SE" },
    { ILLanguage::Danish, "da" },
    { ILLanguage::Finnish, "fi" },
    { ILLanguage::Icelandic, "is" },
    { ILLanguage::Afrikaans, "af" },
    { ILLanguage::Albanian, "sq" },
    { ILLanguage::Amharic, "am" },
    { ILLanguage::Armenian, "hy" },
    { ILLanguage::Azerbaijani, "az" },
    { ILLanguage::Bangla, "bn" },
    { ILLanguage::Basque, "eu-ES" },
    { ILLanguage::Belarusian, "be" },
    { ILLanguage::Bulgarian, "bg" },
    { ILLanguage::Burmese, "my" },
    { ILLanguage::Catalan, "ca" },
    { ILLanguage::ChineseHK, "zh-HK" },
    { ILLanguage::Croatian, "hr" },
    { ILLanguage::Czech, "cs" },
    { ILLanguage::Estonian, "et" },
    { ILLanguage::FrenchCA, "fr-CA" },
    { ILLanguage::Galician, "gl-ES" },
    { ILLanguage::Georgian, "ka" },
    { ILLanguage::Gujarati, "gu" },
    { ILLanguage::Hindi, "hi" },
    { ILLanguage::Hungarian, "hu" },
    { ILLanguage::Kannada, "kn" },
    { ILLanguage::Kazakh, "kk" },
    { ILLanguage::Khmer, "km" },
    { ILLanguage::Kyrgyz, "ky" },
    { ILLanguage::Lao, "lo" },
    { ILLanguage::Latvian, "lv" },
    { ILLanguage::Lithuanian, "lt" },
    { ILLanguage::Macedonian, "mk" },
    { ILLanguage::MalayMalaysia, "ms-MY" },
    { ILLanguage::Malayalam, "ml" },
    { ILLanguage::Marathi, "mr" },
    { ILLanguage::Mongolian, "mn" },
    { ILLanguage::Nepali, "ne" },
    { ILLanguage::Norwegian, "nb" },
    { ILLanguage::Persian, "fa" },
    { ILLanguage::PortugueseBR, "pt-BR" },
    { ILLanguage::Punjabi, "pa" },
    { ILLanguage::Romanian, "ro" },
    { ILLanguage::Serbian, "sr" },
    { ILLanguage::Sinhala, "si" },
    { ILLanguage::Slovak, "sk" },
    { ILLanguage::Slovenian, "sl" },
    { ILLanguage::SpanishUS, "es-US" },
    { ILLanguage::Swahili, "sw" },
    { ILLanguage::Tagalog, "tl" },
    { ILLanguage::Tamil, "ta" },
    { ILLanguage::Telugu, "te" },
    { ILLanguage::Ukrainian, "uk" },
    { ILLanguage::Urdu, "ur" },
    { ILLanguage::Zulu, "zu" },
} };

void ILUtil::InitGameLanguage()
{
    const engine::DeviceFacts& device = engine::Device::Facts();
    if (device.isInEditor) {
        ChangeLanguage(ILLanguage::English);
    } else if (const auto language = SystemLanguage(device.language, device.region)) {
        ChangeLanguage(*language);
    } else {
        SetUnknownLanguage();
    }
}

void ILUtil::SetUnknownLanguage()
{
    const std::string& code = Talvo::ZPVConfig::ZPV_LANGUAGE();
    const auto found = std::find_if(LanguageCodeMap.begin(), LanguageCodeMap.end(),
        [&](const LanguageCode& candidate) { return candidate.second == code; });
    ChangeLanguage(found == LanguageCodeMap.end() ? ILLanguage::English : found->first);
}

void ILUtil::ChangeLanguage(ILLanguage language)
{
    engine::PerRun<State>().CurrentLanguage = language;
    const auto found = std::find_if(LanguageCodeMap.begin(), LanguageCodeMap.end(),
        [&](const LanguageCode& candidate) { return candidate.first == language; });
    engine::Texts::SetLanguage(found == LanguageCodeMap.end() ? "en" : found->second);
    EventMgr::Instance().Raise(EventChangeLanguage());
}

ILLanguage ILUtil::CurrentLanguage()
{
    return engine::PerRun<State>().CurrentLanguage;
}

std::string ILUtil::Translate(const std::string& key)
{
    return engine::Texts::Get(key);
}

bool ILUtil::CurrentIsRTLLanguage()
{
    return engine::Texts::IsRightToLeft();
}

} // namespace vistoro
