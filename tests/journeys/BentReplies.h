#pragma once

#include <functional>
#include <string>
#include <vector>

#include "foundations/Json.h"
#include "platform/Http.h"

// What a faulty server, or a faulty line, makes of a sound reply.
struct Bend {
    std::string name;
    // One of these: the data of an action is changed, the whole reply is, or it never comes.
    std::function<rosarium::JsonValue(const rosarium::Json&)> data{};
    std::function<void(engine::HttpReply&)> whole{};
    bool isSilent = false;

    void Apply(const std::vector<std::string>& actions, engine::HttpReply& reply) const;

    static const std::vector<Bend>& All();
    static Bend Empty();
    static Bend Refusal(const std::string& status);
};
