/*
 * Answers the calls of the UI manager without drawing anything, so that tests can run the managers
 * and the request layer and then look at what the player would have been shown. Most overrides go
 * through Call, which notes a name and runs the callback at once; those that return a routine get
 * there through Do. Fades and loading displays are thus over as soon as they are asked for, and no
 * caller waits for an animation. Some overrides are left empty and leave no trace in the list.
 */
#pragma once

#include <string>
#include <vector>

#include "core/IUIManager.h"
#include "engine/scene/Component.h"

// Stands for the UI manager and writes down what it is asked: "InputNG", "showNetworkRetryNotice".
class RecordingUIManager : public rosarium::IUIManager {
  public:
    // In the order of the calls; it grows until a test empties it.
    std::vector<std::string> calls;
    // The client of the latest retry notice. A test calls Request() on it to play the part of the
    // player who tries again.
    engine::Ref<rosarium::WWWClient> retrying;

    // Compares whole entries, so a maintenance notice is found only with its title and message, as
    // in "ShowMaintenanceNotice title message".
    bool Has(std::string_view call) const { return std::ranges::find(calls, call) != calls.end(); }

    engine::Routine<> CreateHeaderFooter(Action done) override { return Do("CreateHeaderFooter", done); }
    engine::Routine<> CreateHeader(Action done) override { return Do("CreateHeader", done); }
    engine::Routine<> CreateFooter(Action done) override { return Do("CreateFooter", done); }
    engine::Routine<> DeleteHeaderFooter(Action done) override { return Do("DeleteHeaderFooter", done); }
    engine::Routine<> DeleteHeader(Action done) override { return Do("DeleteHeader", done); }
    engine::Routine<> DeleteFooter(Action done) override { return Do("DeleteFooter", done); }
    engine::Routine<> ReloadFrameTexture() override { return Do("ReloadFrameTexture", {}); }
    void FadeOut(Action done, rosarium::SandTimerOption) override { Call("FadeOut", done); }
    void FadeIn(Action done) override { Call("FadeIn", done); }
    void ShowLoadingDisplay(Action done, rosarium::SandTimerOption) override {
        Call("ShowLoadingDisplay", done);
    }
    void CloseLoadingDisplay(Action done) override { Call("CloseLoadingDisplay", done); }
    void SetLoadiingDisplayTipsMst(const rosarium::LoadingTipsMst&) override {}
    rosarium::HeaderController* Header() override { return nullptr; }
    rosarium::FooterController* Footer() override { return nullptr; }
    // A reference cannot be null like the header and footer above, so a test that gets here by
    // mistake ends in an exception.
    rosarium::ScreenManager& ScreenManager() override { throw std::logic_error("no screen here"); }
    void InputNG() override { Call("InputNG"); }
    void InputOK() override { Call("InputOK"); }
    void OnBackKey() override { Call("OnBackKey"); }
    void AvailableBackKey() override {}
    void UnavailableBackKey() override {}
    void ShowConnectingDisplay(bool) override { Call("ShowConnectingDisplay"); }
    void CloseConnectingDisplay() override { Call("CloseConnectingDisplay"); }
    void ShowResourceUpdateNotice() override { Call("ShowResourceUpdateNotice"); }
    void ShowMaintenanceNotice(const std::string& title, const std::string& message) override {
        Call("ShowMaintenanceNotice " + title + " " + message);
    }
    void ShowVersionUpdateNotice(const std::string&, const std::string&) override {
        Call("ShowVersionUpdateNotice");
    }
    void showUncachedNetworkErrorNotice() override { Call("showUncachedNetworkErrorNotice"); }
    // This and the three below note nothing, so a test cannot tell from calls whether they were
    // shown.
    void showCollectEventBVIDErrorNotice() override {}
    void showCollectEventResetMarathonErrorNotice() override {}
    void showCollectEventElectionTicketNumErrorNotice() override {}
    void showCollectEventNetworkErrorNotice() override {}
    // The body is in tests/core/net/CallTest.cpp, which includes the header of WWWClient. As a
    // virtual method it has to be linked into each program that uses this class, and defined only
    // once there.
    void showNetworkRetryNotice(rosarium::WWWClient& client) override;
    void showNetworkRetryLimitNotice() override { Call("showNetworkRetryLimitNotice"); }
    void ShowCanNotReadResourceNotice() override { Call("ShowCanNotReadResourceNotice"); }
    void ShowEventPeriodErrorModal() override { Call("ShowEventPeriodErrorModal"); }
    void ShowModeless(const rosarium::ModelessParam&) override {}

  private:
    void Call(std::string name, const Action& done = {}) {
        // Noted before done runs, so calls made from within the callback come later in the list.
        calls.push_back(std::move(name));
        if (done) done();
    }
    // Takes its parameters by value because a coroutine keeps copies of those in its frame, while
    // a reference could outlive what it refers to.
    engine::Routine<> Do(std::string name, Action done) {
        Call(std::move(name), done);
        co_return;
    }
};
