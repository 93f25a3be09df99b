/*
 * Puts the handlers and listeners of all subjects into one shared Registry, through constructors
 * that run as the subjects' constants are initialized.
 */
#include "localgame/Actions.h"

namespace localgame {

Registry& Registry::Get() {
    // Made at the first call, since constants in other files may ask for it in any order.
    static Registry registry;
    return registry;
}

UserActions::UserActions(std::initializer_list<std::pair<const char*, Action>> actions) {
    Registry& registry = Registry::Get();
    // The first claim to a name stays; a second one is not inserted, only noted for a later
    // report.
    for (auto& action : actions)
        if (!registry.userActions.insert(action).second) registry.claimedTwice.push_back(action.first);
}

MasterActions::MasterActions(std::initializer_list<std::pair<const char*, MasterAction>> actions) {
    Registry& registry = Registry::Get();
    for (auto& action : actions)
        if (!registry.masterActions.insert(action).second) registry.claimedTwice.push_back(action.first);
}

Addition::Addition(const char* action, Adding add) {
    Registry::Get().additions.emplace(action, std::move(add));
}

OnCount::OnCount(CountListener listen) { Registry::Get().countListeners.push_back(std::move(listen)); }

OnGrant::OnGrant(GrantListener listen) { Registry::Get().grantListeners.push_back(std::move(listen)); }

}  // namespace localgame
