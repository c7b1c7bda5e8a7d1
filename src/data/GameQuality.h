#pragma once

namespace vistoro {

/// How much the device can carry.
enum class EGameQuality { LOW = 0, MEDIUM = 1, HIGH = 2 };

/// Sorts the device by its memory, once at the start. Weak devices pre-load no views
/// and zoom out less far; see `QualityConfig` for the limits.
class GameQuality {
public:
    static void Init(); ///< later calls do nothing

    static EGameQuality Quality(); ///< settles it on first use
    static void SetQuality(EGameQuality value); ///< for developers

    static void CheckGameQualityFromDevice();
    static bool CheckHardwareByMemorySize(EGameQuality& quality); ///< always true
    static void SetGameSettingByQuality();

    /// What the tier asks of the graphics. Our drawing is light enough for every device
    /// and follows none of it.
    struct EngineSettings {
        int qualityLevel = 2;
        int shaderDetailLimit = 600;
        int targetFrameRate = 60;
    };
    static const EngineSettings& Settings();
};

} // namespace vistoro
