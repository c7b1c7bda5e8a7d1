#pragma once

#include "engine/render/Look.h"
#include "engine/scene/Component.h"

namespace engine {

/// Something that the main camera shows. Higher sorting orders draw above lower
/// ones; at equal order the one nearer to the camera is above, then the later one
/// in the tree.
class WorldGraphic : public Component {
public:
    static void Describe(Type<WorldGraphic>& type);

    std::int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(std::int32_t value) { sortingOrder = value; }
    /// None is the plain look.
    const Ref<Look>& GetLook() const { return look; }
    void SetLook(Ref<Look> value) { look = std::move(value); }

    void OnEnable() override;
    void OnDisable() override;

protected:
    /// What is no sprite draws itself. `worldToScreen` is the camera's view.
    virtual void DrawInWorld(const Affine&) { }

private:
    friend class WorldRenderer;

    std::int32_t sortingOrder = 0;
    Ref<Look> look;
    int entry = -1; // in the renderer's list
};

} // namespace engine
