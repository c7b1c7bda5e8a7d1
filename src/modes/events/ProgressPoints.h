#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Template;
} // namespace engine

namespace vistoro {

/// The levels of a day of events as a row of points: those that are done, the one that is
/// played, with its number, and those to come.
class ProgressPoints : public engine::Component {
public:
    static void Describe(engine::Type<ProgressPoints>& type);

    void Init(int maxPoint, int progress);
    void SetProgress(int progress); ///< the level that is played, from 1; beyond the last: all are done

private:
    engine::Ref<engine::Template> greenPointOr, nowPointOr, nonePointOr; // done, played, to come
    std::vector<engine::Ref<engine::Object>> points;
    int maxPoint = 0;
};

} // namespace vistoro
