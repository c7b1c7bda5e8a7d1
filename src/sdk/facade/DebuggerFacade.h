#pragma once

#include "sdk/TalvoDebugger.h"

namespace Talvo {

/// What developers can learn of the SDK on a device. On a test device the system property
/// "talvosdk.engine.dbg" opens it at the start, for the game whose bundle id it holds.
class DebuggerFacade {
public:
    static void StartAndroidDebugCmds();
    static bool IsCmdAvailable(std::string_view value) { return value == "1" || value == "true"; }

    /// With the SDK's own pages, as things stood at the first call.
    static TalvoDebugger& Debugger();
    // False before the services are ready.
    static bool ShowDebugger();
    static bool ShowDebuggerWithData(TalvoDebugger*& debugger); ///< null when it isn't shown
    static bool ShowAdStatus();
    static std::shared_ptr<OptionLayout> AddOption(
        std::string_view uri, std::string content = {}, engine::Action clickHandler = {});
};

} // namespace Talvo
