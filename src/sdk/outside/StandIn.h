#pragma once

#include "engine/json/JsonConvert.h"
#include "sdk/Values.h"

#include <functional>
#include <string>

namespace Talvo {

// What the stand-ins for the outside world share. Their settings and what they remember are files
// below "/Outside/" in the data folder.

std::string OutsidePath(const std::string& fileName);
/// Calls in a later frame, after this much real time: the world doesn't pause with the game.
void AnswerAfter(double seconds, std::function<void()> answer);

std::string MakeOutsideId(); ///< 32 letters of chance
engine::Json ToJson(const EventData& data); ///< an object

/// How a service answers: free to be changed by its file and by tests.
struct StandInSettings {
    static void Describe(engine::Type<StandInSettings>& type);
    void AnswerLater(std::function<void()> answer) const;

    double answerSeconds = 0.1; ///< real time until an answer comes
    bool isRefusing = false; ///< everything fails
    bool isSilent = false; ///< nothing is ever answered
};

void ReadOutside(const std::string& fileName, const engine::ValueType& type, void* value);
void KeepOutside(const std::string& fileName, std::string text);

/// What the file holds. A damaged one is kept as ".bad" and counts as missing.
template <class T> T ReadOutside(const std::string& fileName)
{
    T value;
    ReadOutside(fileName, engine::ValueTypeOf<T>(), &value);
    return value;
}
template <class T> void KeepOutside(const std::string& fileName, const T& value)
{
    KeepOutside(fileName, engine::ToJson(value, engine::JsonFlavour::Record, true));
}

} // namespace Talvo
