#include "sdk/TalvoAppVersion.h"

#include "engine/app/App.h"
#include "engine/assets/Assets.h"

namespace Talvo {

TalvoAppVersion TalvoAppVersion::Load()
{
    TalvoAppVersion loaded;
    loaded.raw = engine::Assets::PackagedText("build_info.txt").value_or("");
    std::erase(loaded.raw, '\n'); // of who wrote it by hand
    loaded.version = engine::App::Current().Options().version;
    if (!loaded.raw.empty()) {
        const auto dash = loaded.raw.find('-');
        loaded.version = loaded.raw.substr(0, dash);
        if (dash != loaded.raw.npos) {
            loaded.code = loaded.raw.substr(dash + 1, loaded.raw.find('-', dash + 1) - dash - 1);
        }
    }
    return loaded;
}

} // namespace Talvo
