/*
 * Holds the one table of component classes, found by name for layouts and by C++ type for living
 * objects. Registering adds an entry here, which the class's Describe then fills through the
 * reference that Add returns.
 */
#include "engine/scene/Description.h"

#include <cxxabi.h>

#include <cstdlib>
#include <map>
#include <stdexcept>
#include <typeindex>

#include "engine/scene/Game.h"

namespace engine {
namespace {

struct AllTypes {
    // A deque, because both maps keep pointers to the entries and growing at the end does not move
    // them.
    std::deque<ComponentType> types;
    std::map<std::string, ComponentType*, std::less<>> byName;
    std::map<std::type_index, ComponentType*> byType;
};

AllTypes& TypeTable() {
    // Made at the first call, so classes can register from static initialisers in whatever order
    // these run.
    static AllTypes all;
    return all;
}

}  // namespace

ComponentType& ComponentTypes::Add(std::string name, const std::type_info& type) {
    ComponentType& added = TypeTable().types.emplace_back();
    added.name = std::move(name);
    if (!TypeTable().byName.emplace(added.name, &added).second) {
        throw std::logic_error("two component classes are called " + added.name);
    }
    TypeTable().byType[type] = &added;
    return added;
}

const ComponentType* ComponentTypes::Find(std::string_view name) {
    auto found = TypeTable().byName.find(name);
    return found == TypeTable().byName.end() ? nullptr : found->second;
}

const ComponentType& ComponentTypes::Of(const std::type_info& type) {
    auto found = TypeTable().byType.find(type);
    if (found == TypeTable().byType.end()) {
        throw std::logic_error(std::string("no REGISTER_COMPONENT for ") + type.name());
    }
    return *found->second;
}

// typeid gives the object's real class, so an unregistered subclass throws instead of passing for
// its base.
const ComponentType& Component::Type() const { return ComponentTypes::Of(typeid(*this)); }

void Description::StartAlone(Object& owner, const void* tag, Routine<> routine) {
    Game::Current().AllRoutines().StartAlone(owner, tag, std::move(routine));
}

std::string Description::TypeName(const std::type_info& type) {
    char* plain = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = plain ? plain : type.name();
    std::free(plain);
    // `engine::Label` becomes `Label`. Without a colon rfind gives npos, and npos + 1 is 0, which
    // keeps the whole name.
    return name.substr(name.rfind(':') + 1);
}

}  // namespace engine
