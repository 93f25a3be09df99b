#pragma once

#include <gtest/gtest.h>

#include "localgame/Visit.h"
#include "tests/journeys/Journey.h"
#include "ui/views/List.h"

// A journey through lists of things and their dialogs; each tap waits for what it brings.
struct Customer : Journey {
    explicit Customer(const JourneySetup& setup = {}) : Journey(setup) {}

    void Press(std::string_view nameOrText) {
        Tap(nameOrText);
        Wait(1.1);
    }
    // Scrolls the list on the screen to the row that has this name; none when there is no such row.
    engine::Node* RowOf(std::string_view name) {
        auto* list = game.SceneRoot().GetBelow<rosarium::List>();
        for (int i = 0; list && i < list->Count(); ++i) {
            list->Centering(i);
            Frame();
            for (engine::Label* label : list->CellAt(i)->GetAllBelow<engine::Label>()) {
                if (label->Text() == name) return list->CellAt(i);
            }
        }
        return nullptr;
    }
    void PressRowOf(std::string_view name, std::string_view button = "_button") {
        engine::Node* row = RowOf(name);
        ASSERT_TRUE(row) << name;
        Tap(*row->Find(button));
        Wait(1.1);
    }
    // The same as a step of a table.
    static auto PressingRowOf(std::string name, std::string button = "_button") {
        return [=](Customer& she) { she.PressRowOf(name, button); };
    }
    // In the picker that the button opens.
    void Choose(std::string_view button, std::string_view choice) {
        Press(button);
        Press(choice);
        Press("_select");
    }
    void ChooseCount(std::string_view count) { Choose("_numButton", count); }

    localgame::Player Player() { return Server().GetPlayer(); }
};
