#pragma once

namespace Talvo {

/// Makes the classes of this folder known to scenes, templates and tables.
void RegisterSdkTypes();

} // namespace Talvo
