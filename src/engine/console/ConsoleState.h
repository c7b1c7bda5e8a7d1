#pragma once

#include "engine/app/Log.h"
#include "engine/json/Json.h"
#include "engine/types/Callback.h"
#include "engine/types/TypeInfo.h"

#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

/// One line of the panel: a member or an operation of a registered object.
struct ConsoleOption {
    std::string name, category, label;
    int sort = 0, place = 0;
    std::shared_ptr<void> owner;
    void* part = nullptr; ///< the part of the owner that declares it
    const Field* field = nullptr; ///< or:
    const Operation* operation = nullptr;
    Json value; ///< as last read

    void Refresh();
    void Set(const Json& data); ///< reads it again afterwards
};

/// The latest lines of the log, from every thread.
class ConsoleLog {
public:
    ConsoleLog();
    ~ConsoleLog();
    std::vector<LogLine> Lines() const;

private:
    mutable std::mutex mutex;
    std::deque<LogLine> lines;
    int listener = 0;
};

/// What the console and its panel share.
struct ConsoleState {
    std::vector<std::unique_ptr<ConsoleOption>> options; ///< by category, then in their order
    std::unique_ptr<ConsoleLog> log; ///< null before the console is initialised
    std::string entryCode;
    Event<bool> visibilityChanged;

    void RefreshOptions();
    void TellEntered(); ///< the code was right, or there is none

    Action entered; ///< what waits for that
    std::string failure; ///< of the option that was last touched
    bool isVisible = false;
    bool isLocked = false; ///< the code is still to be entered
    bool showsOptions = true; ///< else the log
};

} // namespace engine
