#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

#include <vector>

namespace engine {

/// The components that want one kind of per-frame callback, in order of creation.
/// The list may change while it runs: a newcomer waits for the next pass, a
/// leaver is skipped.
class CallbackList {
public:
    void Add(Component* component);
    void Remove(Component* component);
    void Run(void (Component::*callback)());

private:
    struct Entry {
        std::uint64_t number; // of the component's creation
        Component* component; // takes itself out before its memory goes; null for a gap
    };
    void Insert(Component* component);
    std::vector<Entry>::iterator PlaceOf(const Component& component); ///< where it is or would be

    std::vector<Entry> entries;
    std::vector<Component*> newcomers;
    bool isRunning = false;
    bool hasGaps = false;
};

/// The part of the frame that belongs to objects: life-cycle callbacks, per-frame
/// callbacks and the removal of what was destroyed.
class SceneLoop {
public:
    static void RunUpdates(); ///< step 4: due first-frame callbacks, then per-frame ones
    static void RunLateUpdates(); ///< step 7
    static void RemoveDestroyed(); ///< step 8, before anything is laid out or drawn
    static void DestroyEverything(); ///< at the end of the program

private:
    friend class Object;
    friend class Component;
    friend class Scenes;
    friend class TemplateReader;
    friend class ObjectCopier;
    friend void Destroy(const Ref<Object>&);
    friend void Destroy(const Ref<Component>&);
    friend void DestroyNow(const Ref<Object>&);
    friend void DestroyNow(const Ref<Component>&);
    friend struct SceneState;

    static void RunStarts(); ///< nothing is drawn before its first-frame callback
    static void BuryDestroyed();
    /// Creates and enables what has become active in and below the object, or
    /// disables what no longer is.
    static void Refresh(Object& object);
    static void Refresh(Component& component);
    static void Enable(Component& component);
    static void Disable(Component& component);
    static void MarkDestroyed(Object& object, bool stillReadable);
    static void Finish(Object& object); ///< the last callbacks, for all below it too
    static void Finish(Component& component);
    static std::unique_ptr<Object> TakeOut(Object& object); ///< of its parent or scene
    static void Bury(const std::vector<Object*>& doomed);
    static void Bury(Component& component);
};

} // namespace engine
