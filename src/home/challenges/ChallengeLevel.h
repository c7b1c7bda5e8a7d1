#pragma once

#include "content/ChallengeLevelResourceData.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class RawImage;
} // namespace engine

namespace vistoro {

/// Opens a challenge level; what is missing of its files comes first, behind a popup.
void OpenChallenge(const engine::Ref<ChallengeLevelResourceData>& level, bool isFromHome);

/// A level in the list of a challenge's levels.
class ChallengeLevel : public engine::Component {
public:
    static void Describe(engine::Type<ChallengeLevel>& type);

    void ReFreshData(const engine::Ref<ChallengeLevelResourceData>& level);
    void OnOpen(); ///< its button

    void OnUpdate() override;

private:
    engine::Ref<engine::Label> text;
    engine::Ref<engine::Object> lockMask, loading;
    engine::Ref<engine::RawImage> thumbnailRawImage;

    engine::Ref<ChallengeLevelResourceData> challengeLevelResourceData;
    bool hasThumbnail = false;
};

} // namespace vistoro
