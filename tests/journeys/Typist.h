#pragma once

#include "engine/input/TextField.h"
#include "tests/journeys/Customer.h"

// A journey on which the player types, and answers dialogs.
struct Typist : Customer {
    // What a label or a format would make something else of.
    static constexpr auto markup = "<size=99>{0}%s";

    using Customer::Customer;

    void Type(std::string_view field, const std::string& text) {
        engine::Node* node = Find(field);
        ASSERT_TRUE(node) << field;
        Tap(*node);
        node->Get<engine::TextField>()->SetText("");
        node->Get<engine::TextField>()->OnText(text);
        Frame();
    }

    void Yes() { Press("_yes"); }
    void No() { Press("_no"); }

    // Closes a report that has to say this.
    void Read(std::string_view text) {
        EXPECT_TRUE(Sees(text)) << text;
        No();
    }
};
