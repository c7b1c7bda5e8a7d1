#pragma once

#include "engine/types/Failure.h"

#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

/// What outlives a tracked thing to tell its references that it is gone.
struct Life {
    std::uint32_t holders = 0;
    bool exists = true; ///< false from the call that destroys the thing
    bool isReadable = true; ///< false once nobody may look at it any more
    bool inMemory = true; ///< false once its memory is gone
};

/// Base of everything that a `Ref` can point at: objects, components, textures,
/// sprites, bundles. Main thread only.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked();

    /// False from the moment the thing is destroyed, even while its memory
    /// still serves the current frame.
    bool Exists() const { return life == nullptr || life->exists; }

    /// How many references point here. Assets that nobody holds can be released.
    std::uint32_t Holders() const { return life == nullptr ? 0 : life->holders; }

protected:
    /// Turns every reference empty now. The memory follows later; until then it can
    /// be read through references held before, unless that is denied too.
    void MarkGone(bool stillReadable = true);

private:
    template <class T> friend class Ref;
    Life* ShareLife() const;

    mutable Life* life = nullptr;
};

[[noreturn]] void ThrowNullReference();
void ReleaseLife(Life* life);

/// A weak reference. It never keeps its target alive and never dangles: once
/// the target is destroyed it tests as empty, and using it raises
/// `NullReference`. A thing destroyed in this frame can still be read through
/// `->` until the frame ends, because its own code may be running.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* target) : target(target) { Attach(target); }
    Ref(const Ref& other) : target(other.target), life(other.life) { Hold(); }
    Ref(Ref&& other) noexcept : target(std::exchange(other.target, nullptr)), life(std::exchange(other.life, nullptr))
    {
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : life(other.life)
    {
        // Casting to a virtual base would read the target, so only a living one is cast.
        target = life != nullptr && life->inMemory ? static_cast<T*>(other.target) : nullptr;
        Hold();
    }
    ~Ref() { Drop(); }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(target, other.target);
        std::swap(life, other.life);
        return *this;
    }

    /// Whether the target still exists.
    explicit operator bool() const { return life != nullptr && life->exists; }

    /// The target, or null when it no longer exists. Never keep the pointer.
    T* Get() const { return life != nullptr && life->exists ? target : nullptr; }

    T* operator->() const
    {
        if (life == nullptr || !life->isReadable) {
            ThrowNullReference();
        }
        return target;
    }
    T& operator*() const { return *operator->(); }

    /// Same target. All references whose target is gone equal the empty one.
    template <class U> bool operator==(const Ref<U>& other) const
    {
        return (*this ? life : nullptr) == (other ? other.life : nullptr);
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    bool operator==(const T* other) const { return Get() == other; }

    /// Tells two targets apart even after they are gone; for ordered and hashed containers.
    const void* Identity() const { return life; }

private:
    template <class U> friend class Ref;

    void Attach(const Tracked* tracked)
    {
        life = tracked == nullptr ? nullptr : tracked->ShareLife();
        Hold();
    }
    void Hold()
    {
        if (life != nullptr) {
            ++life->holders;
        }
    }
    void Drop()
    {
        if (life != nullptr && --life->holders == 0) {
            ReleaseLife(life);
        }
    }

    T* target = nullptr;
    Life* life = nullptr;
};

} // namespace engine

template <class T> struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const { return std::hash<const void*>()(ref.Identity()); }
};
