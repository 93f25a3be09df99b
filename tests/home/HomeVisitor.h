/*
 * Adds to a journey the steps that the home tests repeat: tapping with a pause for what opens,
 * going to a scene, clearing dialogs, and asking what is written or heard.
 */
#pragma once

#include <gtest/gtest.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/view/Label.h"
#include "foundations/Json.h"
#include "tests/journeys/Journey.h"
#include "ui/ForemostCanvasController.h"

// A journey around the home screen.
struct HomeVisitor : Journey {
    using Journey::Journey;

    // Taps that, and lets dialogs and pages come and go.
    void Press(std::string_view nameOrText) {
        Tap(nameOrText);
        Wait(0.8);
    }
    bool GoesTo(std::string_view nameOrText, const std::string& scene) {
        Tap(nameOrText);
        return ReachScene(scene) && Settle();
    }
    bool HasDialog() { return rosarium::ForemostCanvasController::Instance().IsActiveChildren(); }
    void ClosePopups() {
        // The comma waits before each look, so a dialog that follows a closed one has time to
        // appear. The limit of 20 ends the loop if one never goes away.
        for (int closed = 0; Wait(1.5), HasDialog() && closed < 20; ++closed)
            Find("閉じる") ? Tap("閉じる") : Tap(engine::Vector2{4, 700});
    }

    std::string TextOf(std::string_view name) {
        engine::Node* node = Find(name);
        return node ? node->Get<engine::Label>()->Text() : "";
    }
    bool Hears(const std::string& voice) {
        return rosarium::CoreManager::Instance().Sound().IsPlaying(rosarium::SoundChannelKind::Voice, voice);
    }
};
