#pragma once

#include "core/ILData.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// The characters that hide in all Where-is levels.
struct WhereIsBaseData {
    static void Describe(engine::Type<WhereIsBaseData>& type);

    struct People {
        static void Describe(engine::Type<People>& type);
        std::string peopleName; ///< for analytics
        std::vector<std::string> treasure; ///< templates of the character's looks
        std::string thumbnail;
        bool isRight = false; ///< where the character stands when it speaks
    };
    engine::OrderedMap<std::string, People> peoples; ///< by name, which is also that of the portrait
    engine::OrderedMap<std::string, ILData> ILDatas; ///< what they are called
};

/// One map's Where-is level.
struct WhereIsLevelData {
    static void Describe(engine::Type<WhereIsLevelData>& type);

    struct UnlockArea {
        static void Describe(engine::Type<UnlockArea>& type);
        int area = 0; ///< a quarter of the picture, see `UnlockAreaManager`
        engine::Vector2 pos; ///< of the camera when it is played
    };
    /// Where a character may stand.
    struct Point {
        static void Describe(engine::Type<Point>& type);
        engine::Vector2 position; ///< world units
        float rotate = 0; ///< degrees
        int layer = 0; ///< sorting order
        std::string path; ///< of the scenery that it rides on; not in the file
    };
    std::vector<UnlockArea> unlockArea; ///< in the order in which they are played
    float cameraSiz = 0;
    engine::OrderedMap<std::string, Point> peoplePointOnWhatAnimation; ///< by the name of the scenery
    std::vector<Point> peoplePoint;
};

} // namespace vistoro
