#include "engine/scene/ObjectPool.h"

#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

namespace {

struct PoolState {
    std::map<std::string, Ref<ObjectPool>> named;
};

} // namespace

void ObjectPool::Describe(Type<ObjectPool>& type)
{
    type.Base<Component>();
}

ObjectPool& ObjectPool::Named(const std::string& name)
{
    Ref<ObjectPool>& pool = PerRun<PoolState>().named[name];
    if (!pool) {
        const Ref<Object> home = Object::Create("Pool " + name);
        home->KeepAlive();
        pool = home->AddComponent<ObjectPool>();
    }
    return *pool;
}

Ref<Object> ObjectPool::Spawn(const std::string& templateName, const Ref<Object>& parent)
{
    Ref<Template>& source = named[templateName];
    if (!source) {
        source = Assets::LoadNow<Template>(templateName);
    }
    return source ? Spawn(source, parent) : Ref<Object>();
}

Ref<Object> ObjectPool::Spawn(const Ref<Template>& source, const Ref<Object>& parent)
{
    std::erase_if(copies, [](const Copy& copy) { return !copy.object; });
    const auto spare = std::find_if(
        copies.begin(), copies.end(), [&](const Copy& copy) { return copy.spawnNumber == 0 && copy.source == source; });
    if (spare == copies.end()) {
        const Ref<Object> made = Instantiate(source, parent);
        std::unique_ptr<Transform> place = made->GetTransform().MakeForSibling();
        place->CopyFrom(made->GetTransform());
        copies.push_back({ made, source, std::move(place), ++spawns });
        made->SetActive(true);
        return made;
    }
    // The newest one in use stands last.
    std::rotate(spare, spare + 1, copies.end());
    Copy& copy = copies.back();
    copy.spawnNumber = ++spawns;
    const Ref<Object> object = copy.object;
    object->SetParent(parent, false);
    object->MoveToFront();
    object->GetTransform().CopyFrom(*copy.place);
    object->SetActive(true);
    return object;
}

ObjectPool::Copy* ObjectPool::Find(const Ref<Object>& object)
{
    const auto found = std::find_if(
        copies.begin(), copies.end(), [&](const Copy& copy) { return copy.object && copy.object == object; });
    return found == copies.end() ? nullptr : &*found;
}

void ObjectPool::Park(const Ref<Object>& object, const Ref<Object>& parking)
{
    object->SetActive(false);
    if (object) { // its own callback may have destroyed it
        object->SetParent(parking ? parking : Ref<Object>(&GetObject()), false);
    }
}

void ObjectPool::Despawn(const Ref<Object>& object, const Ref<Object>& parking)
{
    Copy* copy = Find(object);
    if (copy != nullptr && copy->spawnNumber != 0) {
        copy->spawnNumber = 0;
        Park(object, parking);
    }
}

Task<> ObjectPool::ParkLater(Ref<ObjectPool> pool, Ref<Object> object, float seconds, Ref<Object> parking)
{
    const Copy* copy = pool->Find(object);
    if (copy == nullptr) {
        co_return;
    }
    const int spawnNumber = copy->spawnNumber;
    const Seconds delay(seconds);
    co_await delay;
    copy = pool ? pool->Find(object) : nullptr;
    if (copy != nullptr && copy->spawnNumber == spawnNumber) {
        pool->Despawn(object, parking);
    }
}

void ObjectPool::DespawnLater(const Ref<Object>& object, float seconds, const Ref<Object>& parking)
{
    // Not a routine of this component: the copy has to come back although the view is hidden.
    Start(ParkLater(this, object, seconds, parking));
}

void ObjectPool::DespawnAll(const Ref<Object>& parking)
{
    for (const Ref<Object>& object : Spawned()) {
        Despawn(object, parking);
    }
}

std::vector<Ref<Object>> ObjectPool::Spawned() const
{
    std::vector<Ref<Object>> spawned;
    for (const Copy& copy : copies) {
        if (copy.object && copy.spawnNumber != 0) {
            spawned.push_back(copy.object);
        }
    }
    return spawned;
}

} // namespace engine
