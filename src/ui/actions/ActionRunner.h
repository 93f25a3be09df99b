#pragma once

#include <functional>
#include <initializer_list>
#include <string>

#include "engine/scene/Component.h"
#include "foundations/Record.h"
#include "ui/services/QVWebViewObject.h"

// What the server and its pages let happen by name: banners, news and missions open screens, play sounds and
// more.
namespace rosarium::ActionRunner {

// "scene" of a banner or a mission.
struct Parameter {
    std::string Name;
    Json Param;

    Parameter() = default;
    explicit Parameter(std::string name, const JsonValue& param = JsonValue::Object())
        : Name(std::move(name)), Param(Json::Parse(param.Text())) {}
    void Read(Fields& fields) { fields.Optional("name, params", Name, Param); }
};

using Action = std::function<void(const Json& param, Component& caller)>;

// Whether another screen follows.
enum class Leads { On, Nowhere };

// A room adds what it can do by a constant in one of its files; there is no list of all.
//
//     const ActionRunner::Actions saleActions{{"sale", OpenSale}, {"applause", Applaud, Leads::Nowhere}};
struct Actions {
    struct Row {
        const char* name;
        Action run;
        Leads leads = Leads::On;
    };
    Actions(std::initializer_list<Row> rows);
};

// What takes longer than a moment ends with the caller. False, with a line in the log, when there is no such
// action.
bool Run(const Parameter& parameter, Component& caller);
// Nobody stays behind the curtain of a story that is over: where the action leads to no screen, home follows.
void RunAfterStory(const Parameter& parameter);

// A message of a page that may send any. The page stays in sight only when the message says so.
void RunWithWebview(std::string message, QVWebViewObject& webview);

}  // namespace rosarium::ActionRunner
