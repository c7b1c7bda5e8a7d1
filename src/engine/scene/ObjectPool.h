#pragma once

#include "engine/scene/Template.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// Copies of templates that are used again instead of being destroyed, for things
/// that come and go by the dozen. As a component of a view it ends with the view; the
/// shared pools, found by name, last as long as the program.
///
/// A copy spawned again has the template's place and is enabled anew; what else it had
/// changed it still has. Copies may be destroyed like any object: the pool forgets them.
class ObjectPool : public Component {
public:
    static void Describe(Type<ObjectPool>& type);

    /// The shared pool of this name, made on first use.
    static ObjectPool& Named(const std::string& name);

    /// An active copy under `parent`. The first use of a name loads the template there
    /// and then; the result is empty when it is missing.
    Ref<Object> Spawn(const std::string& templateName, const Ref<Object>& parent);
    Ref<Object> Spawn(const Ref<Template>& source, const Ref<Object>& parent);
    template <class T> Ref<T> Spawn(const std::string& templateName, const Ref<Object>& parent)
    {
        const Ref<Object> copy = Spawn(templateName, parent);
        return copy ? copy->GetComponent<T>() : Ref<T>();
    }

    /// Deactivates the copy and keeps it under `parking` (none: under the pool) until it
    /// is used again. One that is gone, or back already, is ignored.
    void Despawn(const Ref<Object>& copy, const Ref<Object>& parking = {});
    /// The same after this many seconds, unless it has come back on another way by then.
    void DespawnLater(const Ref<Object>& copy, float seconds, const Ref<Object>& parking = {});
    void DespawnAll(const Ref<Object>& parking = {});

    /// The copies in use, oldest first.
    std::vector<Ref<Object>> Spawned() const;

private:
    struct Copy {
        Ref<Object> object;
        Ref<Template> source;
        std::unique_ptr<Transform> place; // as the template has it
        int spawnNumber = 0; ///< 0 while parked
    };
    Copy* Find(const Ref<Object>& object);
    void Park(const Ref<Object>& object, const Ref<Object>& parking);
    static Task<> ParkLater(Ref<ObjectPool> pool, Ref<Object> object, float seconds, Ref<Object> parking);

    std::map<std::string, Ref<Template>> named;
    std::vector<Copy> copies; // in use, oldest first, and parked
    int spawns = 0;
};

} // namespace engine
