/*
 * Sends the calls that a page lists to the game server in one Call, then runs the page's callback
 * for each answer. CallApi checks the list before it starts AskForPage. The page may go or move on
 * during the wait, so the routine holds it by Ref and looks at it again before telling it
 * anything.
 */
#include "ui/actions/ApiAction.h"

#include <set>

#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "foundations/Url.h"
#include "ui/services/QVWebViewObject.h"

namespace rosarium {
namespace {

struct Asked {
    struct Parameter {
        std::string param_name;
        std::string param_value;

        void Read(Fields& fields) { fields.Optional(NAMED(param_name, param_value)); }
    };
    std::string api_name;
    std::vector<Parameter> param_list;
    std::string callback;

    void Read(Fields& fields) { fields.Optional(NAMED(api_name, param_list, callback)); }
};

// Each name once: neither the server nor the page could tell them apart.
template <class List, class Name>
void RefuseRepeated(const List& list, Name name) {
    std::set<std::string> seen;
    for (auto& entry : list) {
        if (!seen.insert(entry.*name).second) throw std::invalid_argument(entry.*name + " is given twice");
    }
}

Routine<> AskForPage(std::vector<Asked> list, Ref<QVWebViewObject> page) {
    User actions;
    for (const Asked& asked : list) {
        JsonValue::Object parameters;
        for (auto& [name, value] : asked.param_list) parameters.emplace_back(name, value);
        actions.And(asked.api_name, std::move(parameters));
    }
    UIManager::Instance().InputNG();
    Replies replies = co_await Call(std::move(actions)).OrAbandoned();
    UIManager::Instance().InputOK();
    // Meanwhile a link may have led elsewhere.
    if (!replies || !page || !page->MayAct(OriginOf(page->Url()))) co_return;
    for (const Asked& asked : list) {
        // Without a callback the action has still been sent; only its answer is dropped.
        if (asked.callback.empty()) continue;
        std::string answer = replies[asked.api_name].Text();
        page->TellPage(asked.callback + "(" + ScriptText(Url::Unescape(answer)) + ");");
    }
}

}  // namespace

void CallApi(const Json& param, Component& caller) {
    auto list = param.GetAsArray<Asked>("user_api_list");
    // Thrown before the routine starts, a repeated name still reaches the catch in Run, and
    // nothing is sent.
    RefuseRepeated(list, &Asked::api_name);
    // Parameter names must differ only within one action: two actions may both have an "id".
    for (const Asked& asked : list) RefuseRepeated(asked.param_list, &Asked::Parameter::param_name);
    (void)caller.StartRoutine(AskForPage(std::move(list), caller.Get<QVWebViewObject>()));
}

}  // namespace rosarium
