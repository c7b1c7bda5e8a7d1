#include "SoundRecipe.h"

#include "Loudness.h"
#include "Room.h"
#include "Synth.h"

#include "engine/json/Json.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <initializer_list>
#include <numbers>
#include <set>

namespace contentpack {

namespace {

using engine::FormatFailure;
using engine::Json;

/// The members of one part of a recipe. A misspelt one is a failure, not a silence.
class Members {
public:
    Members(const Json& data, std::string place) : data(data), place(std::move(place)) { }

    double Number(std::string_view name, double missing)
    {
        const Json* found = Take(name);
        return found == nullptr ? missing : found->ToNumber();
    }
    std::string Text(std::string_view name, std::string missing = {})
    {
        const Json* found = Take(name);
        return found == nullptr ? missing : found->ToText();
    }
    bool Flag(std::string_view name)
    {
        const Json* found = Take(name);
        return found != nullptr && found->ToBool();
    }
    /// A number, or two that it moves between.
    Glide Moving(std::string_view name)
    {
        const Json* found = Take(name);
        if (found == nullptr) {
            return {};
        }
        if (!found->IsList()) {
            return { found->ToNumber(), found->ToNumber() };
        }
        if (found->Items().size() != 2) {
            throw FormatFailure(place + ": '" + std::string(name) + "' wants one number or two");
        }
        return { found->Items()[0].ToNumber(), found->Items()[1].ToNumber() };
    }
    const Json* Take(std::string_view name)
    {
        known.emplace(name);
        return data.Find(name);
    }
    void RejectOthers() const
    {
        for (const auto& [name, value] : data.Fields()) {
            if (!known.contains(name)) {
                throw FormatFailure(place + ": there is no '" + name + "'");
            }
        }
    }

private:
    const Json& data;
    std::string place;
    std::set<std::string, std::less<>> known;
};

double ReadNumber(std::string_view text, std::string_view token)
{
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) {
        throw FormatFailure("the note '" + std::string(token) + "' makes no sense");
    }
    return value;
}

/// "F#4" in Hz.
double FrequencyOf(std::string_view name)
{
    constexpr std::string_view Names = "C D EF G A B";
    const std::size_t step = name.empty() ? std::string_view::npos : Names.find(name[0]);
    if (step == std::string_view::npos || name[0] == ' ') {
        throw FormatFailure("there is no note '" + std::string(name) + "'");
    }
    double semitone = static_cast<double>(step);
    std::size_t place = 1;
    for (; place < name.size() && (name[place] == '#' || name[place] == 'b'); ++place) {
        semitone += name[place] == '#' ? 1 : -1;
    }
    const double octave = ReadNumber(name.substr(place), name);
    constexpr double A4 = 440, SemitonesToA4 = 57;
    return A4 * std::exp2((octave * 12 + semitone - SemitonesToA4) / 12);
}

struct Note {
    double frequency = 0; ///< Hz
    double beat = 0, beats = 1;
    double strength = 1;
};

/// "C4:2 E4+G4:1*0.5 _:1": names, length in beats, strength; "+" sounds together,
/// "_" is a rest, "|" is for the reader's eye. Length and strength hold until changed
/// and for this note alone. Gives the beat after the last note.
double ReadNotes(std::string_view text, std::vector<Note>& notes, double beat)
{
    double beats = 1;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find_first_of(" \n"), text.size());
        const std::string_view token = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (token.empty() || token == "|") {
            continue;
        }
        const std::size_t star = std::min(token.find('*'), token.size());
        const std::size_t colon = std::min(token.find(':'), star);
        const double strength = star < token.size() ? ReadNumber(token.substr(star + 1), token) : 1;
        if (colon < star) {
            beats = ReadNumber(token.substr(colon + 1, star - colon - 1), token);
        }
        std::string_view names = token.substr(0, colon);
        while (!names.empty()) {
            const std::size_t plus = std::min(names.find('+'), names.size());
            if (names.substr(0, plus) != "_") {
                notes.push_back({ FrequencyOf(names.substr(0, plus)), beat, beats, strength });
            }
            names.remove_prefix(std::min(plus + 1, names.size()));
        }
        beat += beats;
    }
    return beat;
}

struct Layer {
    Voice voice;
    std::vector<Note> notes;
    double at = 0; ///< seconds
    double volume = 1, pan = 0;
    double room = 0; ///< how much of it the room gives back
    double loose = 0; ///< seconds that a player may be off
};

Layer ReadLayer(const Json& data, const std::string& place)
{
    Layer layer;
    Members members(data, place);
    Voice& voice = layer.voice;
    voice.sound = members.Text("sound", voice.sound);
    if (!IsKnownSound(voice.sound)) {
        throw FormatFailure(place + ": there is no sound '" + voice.sound + "'");
    }
    voice.attack = members.Number("attack", voice.attack);
    voice.decay = members.Number("decay", voice.decay);
    voice.release = members.Number("release", voice.release);
    voice.bright = members.Number("bright", voice.bright);
    voice.slide = members.Moving("slide");
    voice.vibrato = members.Number("vibrato", voice.vibrato);
    voice.vibratoRate = members.Number("vibratoRate", voice.vibratoRate);
    voice.lowPass = members.Moving("lowPass");
    voice.highPass = members.Moving("highPass");
    voice.bandPass = members.Moving("bandPass");
    voice.resonance = members.Number("resonance", voice.resonance);
    layer.at = members.Number("at", 0);
    layer.volume = members.Number("volume", 1);
    layer.pan = members.Number("pan", 0);
    layer.room = members.Number("room", 0);
    layer.loose = members.Number("loose", 0);
    double beat = 0;
    if (const Json* notes = members.Take("notes"); notes != nullptr && notes->IsList()) {
        for (const Json& line : notes->Items()) {
            beat = ReadNotes(line.ToText(), layer.notes, beat);
        }
    } else {
        ReadNotes(notes == nullptr ? "C4" : notes->ToText(), layer.notes, beat);
    }
    members.RejectOthers();
    return layer;
}

struct Stereo {
    std::vector<float> left, right;

    /// Adds a mono sound. In a loop, what rings on beyond the end is heard at the beginning.
    void Add(const std::vector<float>& sound, std::size_t start, double volume, double pan, std::size_t loopLength)
    {
        const std::size_t end = start + sound.size();
        if (loopLength == 0 && left.size() < end) {
            left.resize(end);
            right.resize(end);
        }
        const double angle = (pan + 1) * std::numbers::pi / 4;
        const auto l = static_cast<float>(volume * std::cos(angle) * std::numbers::sqrt2);
        const auto r = static_cast<float>(volume * std::sin(angle) * std::numbers::sqrt2);
        for (std::size_t i = 0; i < sound.size(); ++i) {
            const std::size_t place = loopLength == 0 ? start + i : (start + i) % loopLength;
            left[place] += l * sound[i];
            right[place] += r * sound[i];
        }
    }
};

} // namespace

SoundSamples CookSound(const Json& recipe)
{
    Members members(recipe, "recipe");
    const double beat = 60 / members.Number("tempo", 60);
    const double loopBeats = members.Number("loopBeats", 0);
    const double loudness = members.Number("loudness", -16);
    const double roomSize = members.Number("roomSize", 0.5);
    const bool isStereo = members.Flag("stereo");
    std::vector<Layer> layers;
    if (const Json* list = members.Take("layers")) {
        for (const Json& layer : list->Items()) {
            layers.push_back(ReadLayer(layer, "layer " + std::to_string(layers.size() + 1)));
        }
    }
    members.RejectOthers();

    const auto loopLength = static_cast<std::size_t>(loopBeats * beat * SampleRate);
    Stereo dry, sent; // `sent` goes to the room
    for (Stereo* part : { &dry, &sent }) {
        part->left.resize(loopLength);
        part->right.resize(loopLength);
    }
    std::uint32_t seed = 0;
    for (const Layer& layer : layers) {
        for (const Note& note : layer.notes) {
            ++seed;
            // Spread evenly and the same in every build.
            const double off = layer.loose * (std::fmod(seed * 0.618034, 1.0) - 0.5);
            const double time = std::max(0.0, layer.at + note.beat * beat + off);
            const auto start = static_cast<std::size_t>(time * SampleRate);
            const std::vector<float> sound = PlayNote(layer.voice, note.frequency, note.beats * beat, seed);
            const double volume = layer.volume * note.strength;
            dry.Add(sound, start, volume, layer.pan, loopLength);
            if (layer.room > 0) {
                sent.Add(sound, start, volume * layer.room, layer.pan, loopLength);
            }
        }
    }
    AddRoom(sent.left, sent.right, roomSize, loopLength > 0);
    const std::size_t frames = std::max(dry.left.size(), sent.left.size());
    for (Stereo* part : { &dry, &sent }) {
        part->left.resize(frames);
        part->right.resize(frames);
    }

    SoundSamples out;
    out.rate = SampleRate;
    out.channels = isStereo ? 2 : 1;
    for (std::size_t i = 0; i < frames; ++i) {
        const float left = dry.left[i] + sent.left[i], right = dry.right[i] + sent.right[i];
        if (isStereo) {
            out.data.push_back(left);
            out.data.push_back(right);
        } else {
            out.data.push_back((left + right) / 2);
        }
    }
    MatchLoudness(out, loudness);
    if (loopLength == 0) {
        TrimEnd(out);
    }
    return out;
}

std::vector<std::uint8_t> MakeSoundFile(std::string_view recipe)
{
    return EncodeOgg(CookSound(Json::Parse(recipe)));
}

} // namespace contentpack
