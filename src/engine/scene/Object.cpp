/*
 * Hands out ids made of a slot and a generation, and points the slot at its object until Release
 * removes it. Removed slots are used again under a new generation, so old ids find nothing.
 */
#include "engine/scene/Object.h"

#include <utility>

namespace engine {

ObjectId ObjectTable::Add(Object* object) {
    if (_free.empty()) {
        _slots.push_back({object});
        return {uint32_t(_slots.size() - 1), 1};
    }
    uint32_t slot = _free.back();
    _free.pop_back();
    _slots[slot].object = object;
    return {slot, _slots[slot].generation};
}

void ObjectTable::Remove(ObjectId id) {
    Slot& slot = _slots[id.slot];
    slot.object = nullptr;
    // Id {5, 1} stops matching here; the next Add into slot 5 returns {5, 2}.
    ++slot.generation;
    _free.push_back(id.slot);
}

ObjectId ObjectTable::Counterpart(ObjectId id) const {
    auto found = Find(id) ? _copying->find(id.slot) : _copying->end();
    return found == _copying->end() ? id : found->second;
}

Object::Object(const Object& other) {
    ObjectTable& table = ObjectTable::Current();
    ObjectId reserved = table.Copied(other._id);
    if (reserved == other._id) {
        _id = table.Add(this);
    } else {
        // The copy's id was settled before it was built, so just the pointer is missing from its
        // slot.
        _id = reserved;
        table._slots[reserved.slot].object = this;
    }
}

void Object::Release() {
    ObjectId id = std::exchange(_id, {});
    // What outlives its game, such as a layout that somebody still holds, is in no table any more.
    ObjectTable* table = ObjectTable::_current;
    if (table && table->Find(id) == this) table->Remove(id);
}

}  // namespace engine
