#include "level/EliminateManager.h"

#include "engine/anim/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextureDetail.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::SpriteRenderer;
using engine::Vector2;

namespace {

constexpr float CellSize = 5; // world units
constexpr float Margin = 1; // world units around the screen in which cells stay on

/// How far beyond an edge of the screen the player may see before a tile is read that lies there.
float Reach(float edgeMoved, float screen)
{
    constexpr float FramesToRead = 12;
    return std::min(Margin + std::max(edgeMoved, 0.0f) * FramesToRead, screen);
}

} // namespace

void EliminateManager::Describe(engine::Type<EliminateManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

// What lies a little below or left of the picture counts to its first cells.
EliminateManager::Cell EliminateManager::CellOf(Vector2 point)
{
    return { static_cast<int>(point.x / CellSize), static_cast<int>(point.y / CellSize) };
}

MyRect EliminateManager::RectOf(Cell cell)
{
    return { { (static_cast<float>(cell.first) + 0.5f) * CellSize,
                 (static_cast<float>(cell.second) + 0.5f) * CellSize },
        CellSize, CellSize };
}

void EliminateManager::ReInitEliminate(const std::vector<std::vector<std::string>>& targetGroup)
{
    batchItems.clear();
    for (const auto& names : targetGroup) {
        batchItems.push_back({ names, {} });
    }
}

void EliminateManager::AddMap(const Ref<SpriteRenderer>& tile)
{
    const engine::Rect bounds = tile->WorldBounds();
    _cullMapList.push_back({ MyRect(bounds.Center(), bounds.width, bounds.height), tile });
}

void EliminateManager::AddLevelItemSprite(const Ref<Object>& item, bool isExclude)
{
    CellContent& cell = cells[CellOf(item->GetTransform().Position().XY())];
    Item added { item->FindComponents<SpriteRenderer>(), {} };
    if (isExclude) {
        added.animators = item->FindComponents<engine::Animator>();
    }
    for (const Ref<SpriteRenderer>& renderer : added.renderers) {
        renderer->SetEnabled(cell.isShown);
    }
    cell.items.insert_or_assign(item.Get(), std::move(added));
}

void EliminateManager::TryAddAnimationBatchItem(const Ref<Object>& item, const std::string& name)
{
    const auto batch = std::find_if(batchItems.begin(), batchItems.end(), [&](const BatchItem& candidate) {
        return std::find(candidate.names.begin(), candidate.names.end(), name) != candidate.names.end();
    });
    if (batch == batchItems.end()) {
        return;
    }
    cells[CellOf(item->GetTransform().Position().XY())].batches.push_back(
        static_cast<std::size_t>(batch - batchItems.begin()));
    for (const Ref<engine::Animator>& animator : item->FindComponents<engine::Animator>()) {
        batch->animators.push_back(animator);
    }
}

void EliminateManager::ReMoveItem(const Ref<Object>& item)
{
    for (auto& [place, cell] : cells) { // it may have moved on from the one it was counted in
        cell.items.erase(item.Get());
    }
}

void EliminateManager::StartEliminate(Vector2 size, const Ref<engine::Camera>& mainCamera)
{
    camera = mainCamera;
    isEliminate = true;
    lastSeen.reset();
    for (float x = 0; x < size.x; x += CellSize) {
        for (float y = 0; y < size.y; y += CellSize) {
            cells.try_emplace(CellOf({ x + CellSize / 2, y + CellSize / 2 }));
        }
    }
}

void EliminateManager::StopEliminate()
{
    isEliminate = false;
    _cullMapList.clear();
    cells.clear();
    batchItems.clear();
}

void EliminateManager::OnLateUpdate()
{
    if (!isEliminate) {
        return;
    }
    const engine::Rect seen = camera->VisibleArea();
    const MyRect nearby(seen.Center(), seen.width + 2 * Margin, seen.height + 2 * Margin);
    for (const CullMap& tile : _cullMapList) {
        if (tile.mapSpriteRenderer) {
            tile.mapSpriteRenderer->SetEnabled(nearby.Include(tile.mapRect));
        }
    }
    ReadAhead(seen);

    for (auto& [place, cell] : cells) {
        const bool isShown = nearby.Include(RectOf(place));
        if (isShown) {
            for (const std::size_t batch : cell.batches) {
                batchItems[batch].isSeen = true;
            }
        }
        if (isShown != cell.isShown) {
            Show(cell, isShown);
        }
    }
    for (BatchItem& batch : batchItems) {
        if (batch.status != batch.isSeen) {
            batch.status = batch.isSeen;
            SetSpeed(batch.animators, batch.status);
        }
        batch.isSeen = false;
    }
}

void EliminateManager::ReadAhead(const engine::Rect& seen)
{
    const engine::Rect before = std::exchange(lastSeen, seen).value_or(seen);
    MyRect soon(seen.Center(), seen.width, seen.height);
    soon.left -= Reach(before.x - seen.x, seen.width);
    soon.right += Reach(seen.Right() - before.Right(), seen.width);
    soon.bottom -= Reach(before.y - seen.y, seen.height);
    soon.top += Reach(seen.Top() - before.Top(), seen.height);
    for (const CullMap& tile : _cullMapList) {
        const Ref<engine::Sprite> sprite = tile.mapSpriteRenderer ? tile.mapSpriteRenderer->GetSprite() : nullptr;
        if (sprite && soon.Include(tile.mapRect)) {
            engine::TextureDetail::Expect(
                sprite->GetTexture(), sprite->PixelsPerUnit() * seen.height / engine::Screen::Size().y);
        }
    }
}

void EliminateManager::Show(CellContent& cell, bool isShown)
{
    cell.isShown = isShown;
    for (auto& [object, item] : cell.items) {
        std::erase_if(item.renderers, [](const Ref<SpriteRenderer>& renderer) { return !renderer; });
        for (const Ref<SpriteRenderer>& renderer : item.renderers) {
            renderer->SetEnabled(isShown);
        }
        SetSpeed(item.animators, isShown);
    }
}

void EliminateManager::SetSpeed(const Animators& animators, bool isPlaying)
{
    for (const Ref<engine::Animator>& animator : animators) {
        if (animator) {
            animator->SetSpeed(isPlaying ? 1.0f : 0.0f);
        }
    }
}

} // namespace vistoro
