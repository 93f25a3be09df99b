#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class Object;

struct ObjectId {
    uint32_t slot = 0;
    uint32_t generation = 0;
    friend constexpr bool operator==(ObjectId, ObjectId) = default;
};

// Tells the living objects from the destroyed ones. One table belongs to each Game.
class ObjectTable {
  public:
    ObjectTable() : _slots(1) {}

    static ObjectTable& Current() { return *_current; }

    Object* Find(ObjectId id) const {
        if (id.slot >= _slots.size()) return nullptr;
        const Slot& slot = _slots[id.slot];
        return slot.generation == id.generation ? slot.object : nullptr;
    }
    ObjectId Add(Object* object);
    void Remove(ObjectId id);
    std::size_t Count() const { return _slots.size() - 1 - _free.size(); }

    // Which new object stands for which old one, by the old one's slot.
    using Counterparts = std::unordered_map<uint32_t, ObjectId>;
    // For as long as this lives a tree is being copied: whoever copies an id that points into the old tree
    // gets its counterpart in the new one.
    class Copying {
      public:
        explicit Copying(const Counterparts& counterparts)
            : _before(std::exchange(Current()._copying, &counterparts)) {}
        ~Copying() { Current()._copying = _before; }
        Copying(const Copying&) = delete;

      private:
        const Counterparts* _before;
    };
    static bool IsCopying() { return _current && _current->_copying; }
    ObjectId Copied(ObjectId id) const { return _copying ? Counterpart(id) : id; }

  private:
    friend class Game;
    friend class Object;

    struct Slot {
        Object* object = nullptr;
        uint32_t generation = 1;
    };

    ObjectId Counterpart(ObjectId id) const;

    std::vector<Slot> _slots;  // the first one stays empty: it is what an empty id names
    std::vector<uint32_t> _free;
    const Counterparts* _copying = nullptr;

    static inline ObjectTable* _current = nullptr;
};

// What a Ref can point to: nodes and components.
class Object {
  public:
    virtual ~Object() { Release(); }
    Object& operator=(const Object&) = delete;

    ObjectId Id() const { return _id; }
    // False from the moment it is destroyed; its memory lasts until the end of that frame.
    bool IsAlive() const { return _id.slot != 0; }
    // Something on this object that fits: a node answers with one of its components.
    virtual Object* FindPart(bool (*fits)(Object&)) { return nullptr; }

  protected:
    Object() : _id(ObjectTable::Current().Add(this)) {}
    Object(const Object& other);
    void Release();

  private:
    ObjectId _id;
};

// Points to an object that somebody else owns, and reads as none once that is destroyed. T may also be an
// interface.
template <class T>
class Ref {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : _id(IdOf(object)) {}
    Ref(T& object) : _id(IdOf(&object)) {}
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    // A copied tree refers to its own parts, so only copies made for one look for the counterpart.
    Ref(const Ref& other) : _id(other._id.slot ? ObjectTable::Current().Copied(other._id) : ObjectId{}) {}
    Ref(Ref&&) noexcept = default;
    Ref& operator=(const Ref& other) = default;
    Ref& operator=(Ref&&) noexcept = default;

    T* Get() const {
        Object* object = _id.slot ? ObjectTable::Current().Find(_id) : nullptr;
        if constexpr (std::is_base_of_v<Object, T>) {
            return static_cast<T*>(object);
        } else {
            return dynamic_cast<T*>(object);
        }
    }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

    ObjectId Id() const { return _id; }

  private:
    static ObjectId IdOf(T* object) {
        if (!object) return {};
        if constexpr (std::is_base_of_v<Object, T>) {
            return object->Id();
        } else {
            return dynamic_cast<Object*>(object)->Id();
        }
    }

    ObjectId _id;
};

// A member that a copy of its component starts with anew: what it holds open, and what was added to it at run
// time.
template <class T>
class Fresh : public T {
  public:
    using T::T;
    using T::operator=;
    Fresh() = default;
    Fresh(const Fresh&) : T() {}
    Fresh& operator=(const Fresh&) { return *this; }
};

}  // namespace engine
