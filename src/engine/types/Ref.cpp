#include "engine/types/Ref.h"

namespace engine {

// A life is freed by whoever is last: the thing itself or its last reference.

Tracked::~Tracked()
{
    if (life == nullptr) {
        return;
    }
    life->exists = false;
    life->isReadable = false;
    life->inMemory = false;
    if (life->holders == 0) {
        delete life;
    }
}

void Tracked::MarkGone(bool stillReadable)
{
    ShareLife()->exists = false;
    life->isReadable = stillReadable;
}

Life* Tracked::ShareLife() const
{
    if (life == nullptr) {
        life = new Life;
    }
    return life;
}

void ReleaseLife(Life* life)
{
    if (!life->inMemory) {
        delete life;
    }
}

void ThrowNullReference()
{
    throw NullReference("The reference is empty, or its target is gone");
}

} // namespace engine
