/*
 * Each call stores one wish in the plan and returns the same object, so calls chain; loading and
 * showing begin when Screen reads the fields.
 */
#include "ui/ScreenPlan.h"

namespace rosarium {

ScreenPlan& ScreenPlan::User(std::string action, JsonValue::Object parameters) {
    _user.And(std::move(action), std::move(parameters));
    return *this;
}

ScreenPlan& ScreenPlan::Master(std::string action, JsonValue::Object parameters) {
    _master.And(std::move(action), std::move(parameters));
    return *this;
}

ScreenPlan& ScreenPlan::Also(std::function<Routine<>()> load) {
    _loads.push_back(std::move(load));
    return *this;
}

ScreenPlan& ScreenPlan::OnStatus(std::string status, std::function<void(const WWWRecoverbleError&)> handler) {
    // A second handler for the same status replaces the first, whereas loads given to Also add up.
    _handlers[std::move(status)] = std::move(handler);
    return *this;
}

ScreenPlan& ScreenPlan::Header(std::string title, Back back, bool menu) {
    _header = Bar::Shown;
    _title = std::move(title);
    _back = std::move(back);
    _menu = menu;
    return *this;
}

ScreenPlan& ScreenPlan::OwnHeader(Ref<HeaderController> header) {
    // Header must be called as well: with this alone, Screen sets neither title nor back button on
    // it.
    _ownHeader = header;
    return *this;
}

ScreenPlan& ScreenPlan::Menu(std::function<void()> open) {
    _openMenu = std::move(open);
    return *this;
}

ScreenPlan& ScreenPlan::Footer() {
    _footer = Bar::Shown;
    return *this;
}

ScreenPlan& ScreenPlan::FooterAsItWas() {
    // Screen::PlaceBars then neither creates nor deletes a footer.
    _footer = Bar::AsItWas;
    return *this;
}

ScreenPlan& ScreenPlan::Tutorial(FirstUse type) {
    _tutorial = type;
    return *this;
}

}  // namespace rosarium
