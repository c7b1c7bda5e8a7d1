/*
 * Shifts the colours written in a drawing's text before it is rendered. A Light is built from
 * settings or left plain; the public On finds each six-digit colour, parses it, passes it through
 * the private On and writes it back in place. That inner step turns greens first, then applies
 * vividness, tint and haze, and finally blends with the original by share.
 */
#include "contentpack/Light.h"

#include "engine/types/Failure.h"

#include <algorithm>
#include <cmath>

namespace contentpack {

namespace {

constexpr std::size_t Digits = 6;

bool IsDigit(char c)
{
    return std::isxdigit(static_cast<unsigned char>(c)) != 0;
}

/// Whether a colour of six digits begins here, and not a name as in url(#facade).
bool IsColour(std::string_view text, std::size_t at)
{
    // The caller must pass the position of a '#'. Shorter forms fail the length check, and a
    // letter or digit right after the sixth rejects longer ones, so #FFF and #FF00AA80 stay
    // untouched.
    const std::string_view digits = text.substr(at + 1, Digits);
    return digits.size() == Digits && std::all_of(digits.begin(), digits.end(), IsDigit)
        && (at + 1 + Digits == text.size() || std::isalnum(static_cast<unsigned char>(text[at + 1 + Digits])) == 0)
        && (at == 0 || text[at - 1] != '(') && !text.substr(0, at).ends_with("href=\"");
}

std::array<double, 3> FromText(std::string_view digits)
{
    const unsigned long all = std::stoul(std::string(digits), nullptr, 16);
    return { static_cast<double>(all >> 16) / 255, static_cast<double>(all >> 8 & 255) / 255,
        static_cast<double>(all & 255) / 255 };
}

} // namespace

Light::Light(const engine::Json& settings)
    : isPlain(false),
      turnsLeaves(settings.Find("leaves") != nullptr),
      tint(Read(settings, "tint", { 1, 1, 1 })),
      haze(Read(settings, "haze", {})),
      leaves(Read(settings, "leaves", {}))
{
    // When absent, vivid stays 1, which keeps each colour's distance from its grey; 0 would leave
    // only grey.
    if (const engine::Json* wanted = settings.Find("vivid")) {
        vivid = wanted->ToNumber();
    }
}

Light::Colour Light::Read(const engine::Json& settings, const char* name, Colour otherwise)
{
    const engine::Json* colour = settings.Find(name);
    if (colour == nullptr) {
        return otherwise;
    }
    const std::string text = colour->ToText();
    // The length is tested first, so text[0] is only read when seven characters exist.
    if (text.size() != Digits + 1 || text[0] != '#' || !IsColour(text, 0)) {
        throw engine::FormatFailure(colour->Where() + ": '" + text + "' is no colour such as #FFC8A0");
    }
    return FromText(std::string_view(text).substr(1));
}

Light Light::Weaker() const
{
    Light weaker = *this;
    // Multiplies the present share, so weakening twice leaves 0.09 of the full effect.
    weaker.share = share * 0.3;
    weaker.turnsLeaves = false;
    return weaker;
}

Light::Colour Light::On(Colour colour) const
{
    Colour lit = colour;
    // Grey gives green 0 and is left alone, while #5FA95A (0.37, 0.66, 0.35) reaches the upper
    // limit of 1 and takes the leaf colour entirely, scaled by a bright of about 0.91.
    if (turnsLeaves) {
        // How green it is decides how far it turns; it stays as light or dark as it was.
        const double green = std::clamp((colour[1] - std::max(colour[0] * 0.97, colour[2])) * 9, 0.0, 1.0),
                     bright = 0.45 + 0.7 * colour[1];
        for (std::size_t i = 0; i < 3; ++i) {
            lit[i] += (std::min(1.0, leaves[i] * bright) - lit[i]) * green;
        }
    }
    const double grey = 0.3 * lit[0] + 0.59 * lit[1] + 0.11 * lit[2];
    for (std::size_t i = 0; i < 3; ++i) {
        const double tinted = std::clamp(grey + (lit[i] - grey) * vivid, 0.0, 1.0) * tint[i];
        // Haze lifts dark parts most: with a haze of 0.2, black becomes 0.2 and full white stays
        // 1. Share then decides how much of the change is kept.
        lit[i] = colour[i] + (tinted + haze[i] * (1 - tinted) - colour[i]) * share;
    }
    return lit;
}

std::string Light::On(std::string text) const
{
    // The replacement is as long as the old digits and holds no '#', so the search can go on from
    // the next character.
    for (std::size_t at = isPlain ? std::string::npos : text.find('#'); at != std::string::npos;
         at = text.find('#', at + 1)) {
        if (IsColour(text, at)) {
            const Colour lit = On(FromText(std::string_view(text).substr(at + 1, Digits)));
            char digits[Digits + 1];
            const auto value = [&](std::size_t i) {
                return static_cast<unsigned>(std::lround(std::clamp(lit[i], 0.0, 1.0) * 255)) & 255;
            };
            std::snprintf(digits, sizeof digits, "%02X%02X%02X", value(0), value(1), value(2));
            text.replace(at + 1, Digits, digits);
        }
    }
    return text;
}

} // namespace contentpack
