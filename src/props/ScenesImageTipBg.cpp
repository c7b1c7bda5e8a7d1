#include "props/ScenesImageTipBg.h"

#include "core/EventMgr.h"
#include "engine/render/Camera.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float Edge = 20, TopEdge = 260; // canvas units that stay free

} // namespace

void ScenesImageTipBg::Describe(engine::Type<ScenesImageTipBg>& type)
{
    type.Base<engine::Component>();
    type.Field("tail", &ScenesImageTipBg::tail);
}

void ScenesImageTipBg::OnCreate()
{
    EventMgr::Instance().AddListener<NewRadarPropTouchEvent>({ this, &ScenesImageTipBg::Hid });
}

void ScenesImageTipBg::Init(const engine::Vector3& placeInPicture)
{
    place = placeInPicture;
    engine::Layout::Rebuild(Ref<Object>(&GetObject()));
    StandAtPlace();
}

void ScenesImageTipBg::StandAtPlace()
{
    const Ref<engine::RectTransform> rect = engine::RectTransform::Of(Ref<Object>(&GetObject()));
    const engine::Vector2 pixel = engine::Camera::Main()->WorldToScreen(place);
    const engine::Vector2 seen = rect->AnchoredPositionAt(engine::Camera::Interface()->ScreenToWorld(pixel));
    const engine::Vector2 size = rect->Size();
    const float side = std::max(0.0f, (engine::Canvas::Width - size.x) / 2 - Edge);
    const float top = engine::Canvas::Height() / 2 - TopEdge - size.y;
    const float x = std::clamp(seen.x, -side, side);
    rect->SetAnchoredPosition({ x, std::min(seen.y, top) });
    tail->SetAnchoredPosition({ seen.x - x, tail->AnchoredPosition().y });
}

void ScenesImageTipBg::Hid(const NewRadarPropTouchEvent&)
{
    engine::Destroy(Ref<Object>(&GetObject()));
}

} // namespace vistoro
