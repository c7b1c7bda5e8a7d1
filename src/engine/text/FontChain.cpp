#include "engine/text/FontChain.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "engine/text/FontFace.h"

#include <unicode/uchar.h>
#include <unicode/uscript.h>

#include <fstream>
#include <iterator>
#include <map>

namespace engine {

struct FontState {
    void ReadShipped()
    {
        isRead = true;
        if (const auto shipped = Assets::PackagedText("fonts")) {
            Read(*shipped);
        } else {
            Log::Warning("There is no list of fonts; texts stay invisible");
        }
    }

    void Read(std::string_view json)
    {
        const Json data = Json::Parse(json);
        isRead = true;
        chains.clear();
        for (const auto& [name, source] : data["files"].Fields()) {
            sources[name] = source.ToText();
        }
        for (const auto& [name, links] : data["chains"].Fields()) {
            FontChain& chain = chains[name];
            for (const Json& link : links.Items()) {
                const Json* only = link.Find("only");
                const Json* embolden = link.Find("embolden");
                chain.links.push_back({ {}, link["file"].ToText(),
                    only == nullptr ? -1 : u_getPropertyValueEnum(UCHAR_SCRIPT, only->ToText().c_str()),
                    embolden == nullptr ? 0 : static_cast<float>(embolden->ToNumber()) });
            }
        }
    }

    bool isRead = false;
    std::map<std::string, FontChain, std::less<>> chains;
    std::map<std::string, std::string, std::less<>> sources; // where a font lies on the developer's machine
};

void FontChain::Use(std::string_view json)
{
    PerRun<FontState>().Read(json);
}

FontChain& FontChain::Named(std::string_view name)
{
    constexpr std::string_view Usual = "regular";
    FontState& state = PerRun<FontState>();
    if (!state.isRead) {
        state.ReadShipped();
    }
    auto& chains = state.chains;
    const auto found = chains.find(name.empty() ? Usual : name);
    if (found != chains.end()) {
        return found->second;
    }
    if (!chains.empty()) {
        Log::Warning("There is no font '" + std::string(name) + "'");
    }
    return chains[std::string(name)] = chains[std::string(Usual)];
}

bool FontChain::Load(Link& link)
{
    if (link.font || link.isMissing) {
        return !link.isMissing;
    }
    if (Assets::Has("fonts/" + link.file, AssetType::Font)) {
        link.font = Assets::LoadNow<Font>("fonts/" + link.file);
    } else {
        // Without packed content, as in tests, the file is read where the packer finds it.
        std::ifstream file(PerRun<FontState>().sources[link.file], std::ios::binary);
        link.font = Font::FromFile({ std::istreambuf_iterator<char>(file), {} }, link.file);
    }
    link.isMissing = !link.font;
    return !link.isMissing;
}

const FontChain::Link* FontChain::For(std::u32string_view letters)
{
    const Link* first = nullptr;
    for (Link& link : links) {
        if (link.onlyScript >= 0) {
            UErrorCode error = U_ZERO_ERROR;
            if (uscript_getScript(static_cast<UChar32>(letters[0]), &error) != link.onlyScript) {
                continue;
            }
        }
        if (!Load(link)) {
            continue;
        }
        first = first == nullptr ? &link : first;
        bool hasAll = true;
        for (const char32_t letter : letters) {
            hasAll = hasAll && link.font->GetFace().Has(letter);
        }
        if (hasAll) {
            return &link;
        }
    }
    return first;
}

} // namespace engine
