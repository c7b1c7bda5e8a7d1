#include "core/ILData.h"

#include "core/ILUtil.h"
#include "engine/types/Type.h"

#include <array>
#include <map>

namespace vistoro {

namespace {

using Member = std::string ILData::*;

const std::array<std::pair<const char*, Member>, 30>& Members()
{
    static const std::array<std::pair<const char*, Member>, 30> members { { { "en", &ILData::en },
        { "fr", &ILData::fr }, { "jp", &ILData::jp }, { "ko", &ILData::ko }, { "pt", &ILData::pt },
        { "es", &ILData::es }, { "de", &ILData::de }, { "ru", &ILData::ru }, { "it", &ILData::it },
        { "zh_CN", &ILData::zh_CN }, { "zh_TW", &ILData::zh_TW }, { "nl", &ILData::nl }, { "vi", &ILData::vi },
        { "tr", &ILData::tr }, { "id", &ILData::id }, { "pl", &ILData::pl }, { "ms", &ILData::ms },
        { "th", &ILData::th }, { "el", &ILData::el }, { "ar", &ILData::ar }, { "he", &ILData::he },
        { "sv", &ILData::sv }, { "da", &ILData::da }, { "no", &ILData::no }, { "fi", &ILData::fi },
        { "_is", &ILData::_is }, { "fil", &ILData::fil }, { "pt_BR", &ILData::pt_BR }, { "cs", &ILData::cs },
        { "uk", &ILData::uk } } };
    return members;
}

Member MemberFor(ILLanguage language)
{
    static const std::map<ILLanguage, Member> members {
        { ILLanguage::Chinese, &ILData::zh_CN },
        { ILLanguage::ChineseTW, &ILData::zh_TW },
        { ILLanguage::Japanese, &ILData::jp },
        { ILLanguage::Korean, &ILData::ko },
        { ILLanguage::French, &ILData::fr },
        { ILLanguage::German, &ILData::de },
        { ILLanguage::Russian, &ILData::ru },
        { ILLanguage::Italian, &ILData::it },
        { ILLanguage::Portuguese, &ILData::pt },
        { ILLanguage::Spanish, &ILData::es },
        { ILLanguage::Dutch, &ILData::nl },
        { ILLanguage::Vietnamese, &ILData::vi },
        { ILLanguage::Turkish, &ILData::tr },
        { ILLanguage::Indonesian, &ILData::id },
        { ILLanguage::Polish, &ILData::pl },
        { ILLanguage::Malay, &ILData::ms },
        { ILLanguage::Thai, &ILData::th },
        { ILLanguage::Greek, &ILData::el },
        { ILLanguage::Arabic, &ILData::ar },
        { ILLanguage::Hebrew, &ILData::he },
        { ILLanguage::Swedish, &ILData::sv },
        { ILLanguage::Danish, &ILData::da },
        { ILLanguage::Finnish, &ILData::fi },
        { ILLanguage::Icelandic, &ILData::_is },
        { ILLanguage::Norwegian, &ILData::no },
        { ILLanguage::PortugueseBR, &ILData::pt_BR },
        { ILLanguage::Czech, &ILData::cs },
        { ILLanguage::Ukrainian, &ILData::uk },
    };
    const auto found = members.find(language);
    return found == members.end() ? &ILData::en : found->second;
}

bool IsInsideLetter(char byte) // a byte that goes on with a letter begun before it
{
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

} // namespace

void ILData::Describe(engine::Type<ILData>& type)
{
    for (const auto& [name, member] : Members()) {
        type.Field(name, member);
    }
}

std::string ILData::GetIL() const
{
    const ILLanguage language = ILUtil::CurrentLanguage();
    const std::string& text = this->*MemberFor(language);
    return language == ILLanguage::Arabic || language == ILLanguage::Hebrew ? ReverseCharacter(text) : text;
}

std::string ILData::GetData() const
{
    const std::string text = GetIL();
    return text.empty() ? en : text;
}

std::string ILData::ToString() const
{
    std::string text;
    for (const auto& [name, member] : Members()) {
        text += (text.empty() ? "" : ", ") + std::string(name) + ": " + this->*member;
    }
    return text;
}

std::string ILData::NameOf(const engine::OrderedMap<std::string, ILData>& names, const std::string& id)
{
    const ILData* found = names.Find(id);
    const std::string name = found ? found->GetData() : std::string();
    return name.empty() ? id : name;
}

std::string ILData::ReverseCharacter(std::string_view text)
{
    std::string reversed;
    reversed.reserve(text.size());
    std::size_t end = text.size();
    for (std::size_t i = text.size(); i-- > 0;) {
        if (!IsInsideLetter(text[i]) || i == 0) {
            reversed += text.substr(i, end - i);
            end = i;
        }
    }
    return reversed;
}

} // namespace vistoro
