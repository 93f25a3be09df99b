#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/layout/Reading.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

// Every component class describes itself once; layouts, copies, bound events and calls by name read that
// table.
//
//     class Gauge : public Component {
//       public:
//         static void Describe(Description& d) {
//             d.Field("part", &Gauge::SetPart)        // `part: 0.5` in a layout: a member, or a setter
//              .Event("full", &Gauge::full)           // `on.full: OpenGift`
//              .Has(MEMBERS(Gauge, _fill, Reset));    // parts and methods under their own names
//         }
//     …
//     REGISTER_COMPONENT(Gauge);                      // in the .cpp
//
// A part is a Ref to the node with that id, which the layout must have. A method is what an event of a layout
// may call; one that is a routine is started, and ignores further calls while it runs.
//
// A subclass has all that its base has; one that adds its own calls Base::Describe(d) first.
namespace engine {

struct ComponentType {
    struct Field {
        std::string name;
        std::function<void(Object&, Values, Reading&)> read;
    };
    struct Event {
        std::string name;
        std::function<SignalBase&(Object&)> signal;
    };
    struct Part {
        std::string name;
        std::function<bool(Object&, Node&)> set;  // false: the node lacks the component that is wanted
        std::string wanted;
        bool required = true;
    };

    std::string name;
    std::function<std::unique_ptr<Component>()> make;
    std::function<std::unique_ptr<Component>(const Component&)> copy;
    std::vector<Field> fields;
    std::vector<Event> events;
    std::deque<Method> methods;  // bound handlers point to them
    std::vector<Part> parts;

    const Field* FindField(std::string_view field) const { return FindIn(fields, field); }
    const Event* FindEvent(std::string_view event) const { return FindIn(events, event); }
    const Method* FindMethod(std::string_view method) const { return FindIn(methods, method); }

  private:
    // The last one counts: a subclass may replace what its base described.
    template <class List>
    static const typename List::value_type* FindIn(const List& list, std::string_view name) {
        for (auto entry = list.rbegin(); entry != list.rend(); ++entry) {
            if (entry->name == name) return &*entry;
        }
        return nullptr;
    }
};

template <class Member>
struct NamedMember {
    const char* name;
    Member member;
};

class Description {
  public:
    explicit Description(ComponentType& type) : _type(type) {}

    template <class C, class V>
        requires(!std::is_function_v<V>)
    Description& Field(std::string name, V C::* member) {
        return Add(std::move(name), [member](Object& object, Values values, Reading& reading) {
            FieldReader<V>::Read(reading, values, static_cast<C&>(object).*member);
        });
    }
    template <class C, class V>
    Description& Field(std::string name, void (C::*setter)(V)) {
        static_assert(!IsReference<std::decay_t<V>>, "references are filled in later: describe the member");
        return Add(std::move(name), [setter](Object& object, Values values, Reading& reading) {
            std::decay_t<V> value{};
            if (FieldReader<std::decay_t<V>>::Read(reading, values, value)) {
                (static_cast<C&>(object).*setter)(std::move(value));
            }
        });
    }
    template <class C, class S>
    Description& Event(std::string name, S C::* signal) {
        _type.events.push_back({std::move(name), [signal](Object& object) -> SignalBase& {
                                    return static_cast<C&>(object).*signal;
                                }});
        return *this;
    }
    template <class C, class... Args>
    Description& Method(std::string name, void (C::*method)(Args...)) {
        _type.methods.push_back(DescribeMethod(std::move(name), method));
        return *this;
    }
    template <class C, class... Args>
    Description& Method(std::string name, Routine<> (C::*method)(Args...)) {
        static_assert(!(std::is_reference_v<Args> || ...),
                      "a routine outlives its call: take parameters by value");
        engine::Method& added = _type.methods.emplace_back(std::move(name), sizeof...(Args));
        added.call = [method, tag = &added](Object& target, std::span<const Argument> given) {
            StartAlone(target, tag, CallWith(static_cast<C&>(target), method, given));
        };
        return *this;
    }
    template <class C, class P>
    Description& Part(std::string name, Ref<P> C::* member, bool required = true) {
        auto set = [member](Object& object, Node& node) {
            return Point(static_cast<C&>(object).*member, node);
        };
        _type.parts.push_back({std::move(name), set, TypeName(typeid(P)), required});
        return *this;
    }
    // For a part that only some layouts have.
    template <class C, class P>
    Description& OptionalPart(std::string name, Ref<P> C::* member) {
        return Part(std::move(name), member, false);
    }
    template <class... Members>
    Description& Has(NamedMember<Members>... members) {
        (AddMember(members.name, members.member), ...);
        return *this;
    }

  private:
    template <class Member>
    void AddMember(const char* name, Member member) {
        if constexpr (std::is_member_function_pointer_v<Member>) {
            Method(name, member);
        } else {
            Part(name, member);
        }
    }
    static void StartAlone(Object& owner, const void* tag, Routine<> routine);
    static std::string TypeName(const std::type_info& type);
    Description& Add(std::string name, std::function<void(Object&, Values, Reading&)> read) {
        _type.fields.push_back({std::move(name), std::move(read)});
        return *this;
    }

    ComponentType& _type;
};

// All component classes by name. Filled before main() begins, never changed after that.
class ComponentTypes {
  public:
    template <class T>
    static bool Add(std::string name) {
        ComponentType& type = Add(std::move(name), typeid(T));
        type.make = [] { return std::make_unique<T>(); };
        type.copy = [](const Component& other) { return std::make_unique<T>(static_cast<const T&>(other)); };
        Description description(type);
        T::Describe(description);
        return true;
    }
    static const ComponentType* Find(std::string_view name);
    static const ComponentType& Of(const std::type_info& type);

  private:
    static ComponentType& Add(std::string name, const std::type_info& type);
};

}  // namespace engine

// For Description::Has: up to 64 members of the class, each with its name.
#define MEMBERS(Class, ...) MEMBERS_SCAN(MEMBERS_EACH(Class, __VA_ARGS__))
#define MEMBERS_EACH(Class, first, ...) \
    ::engine::NamedMember{#first, &Class::first} __VA_OPT__(, MEMBERS_NEXT MEMBERS_CALL(Class, __VA_ARGS__))
#define MEMBERS_NEXT() MEMBERS_EACH
#define MEMBERS_CALL(...) ()(__VA_ARGS__)
// A macro cannot call itself; each further scan of its result takes the next member.
#define MEMBERS_SCAN(...) MEMBERS_SCAN16(MEMBERS_SCAN16(MEMBERS_SCAN16(MEMBERS_SCAN16(__VA_ARGS__))))
#define MEMBERS_SCAN16(...) MEMBERS_SCAN4(MEMBERS_SCAN4(MEMBERS_SCAN4(MEMBERS_SCAN4(__VA_ARGS__))))
#define MEMBERS_SCAN4(...) MEMBERS_SCAN1(MEMBERS_SCAN1(MEMBERS_SCAN1(__VA_ARGS__)))
#define MEMBERS_SCAN1(...) __VA_ARGS__

// In the .cpp of a component class; the class must be visible under its plain name there.
#define REGISTER_COMPONENT(Class) \
    [[maybe_unused]] static const bool registered##Class = ::engine::ComponentTypes::Add<Class>(#Class)
