/*
 * Runs the desktop platform in temporary folders, and the scripted one against a list of the calls
 * it received. The tests that set environment variables do so for the whole process and undo it
 * before they end. In the bridge test, messages go from the sender into a queue and reach the
 * receiver only during a delivery, in the order they were sent.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <thread>

#include "platform/DesktopDevice.h"
#include "platform/ScriptedPlatform.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(DesktopDeviceTest, OpensWebAddressesAsOneArgumentAndNothingElse) {
    TemporaryFolder folder;
    auto program = folder.Path() / "xdg-open";
    // The script writes the count of its arguments and then each argument, all ended by a bar,
    // into "new" beside itself. Only the finished file is renamed to "seen", so the loop below,
    // which waits for that name, cannot read half a line.
    WriteFileSafely(
        program,
        "#!/bin/sh\nprintf '%s|' \"$#\" \"$@\" > \"${0%/*}/new\"\nmv \"${0%/*}/new\" \"${0%/*}/seen\"\n");
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    std::string path = std::getenv("PATH");
    // Being first in PATH, the folder's xdg-open is found before a real one.
    setenv("PATH", (folder.Path().string() + ":" + path).c_str(), 1);

    auto device = MakeDesktopDevice({}, {.persistent = folder.Path()});
    for (const char* refused : {"file:///etc/passwd", "--help", "javascript:alert(1)", "", "https://"}) {
        EXPECT_FALSE(device->OpenInBrowser(refused)) << refused;
    }
    // A shell would split this address or run parts of it; handed over untouched it is one
    // argument, hence the count of 1.
    const std::string url = "https://example.com/?a=1&b=$(id);'\"";
    EXPECT_TRUE(device->OpenInBrowser(url));
    auto seen = folder.Path() / "seen";
    // The program may still be running when the call returns, hence up to 500 waits of 10 ms, five
    // seconds in all.
    for (int i = 0; i < 500 && !std::filesystem::exists(seen); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(ReadFile(seen), "1|" + url + "|");
    setenv("PATH", path.c_str(), 1);
}

TEST(DesktopDeviceTest, KeepsItsIdentifier) {
    TemporaryFolder one, other;
    auto identifier = [](const TemporaryFolder& folder) {
        return MakeDesktopDevice({}, {.persistent = folder.Path()})->Info().identifier;
    };
    // Each call makes a new device, so equal answers must come from what the folder keeps.
    EXPECT_EQ(identifier(one), identifier(one));
    EXPECT_NE(identifier(one), identifier(other));
}

TEST(PlatformTest, WhatAPlayerKeepsIsForHerAlone) {
    TemporaryFolder folder;
    setenv("TEA_DATA", folder.Path().c_str(), 1);
    auto platform = Platform::Desktop({.app = "tea", .silent = true});
    // Later tests in this process would otherwise inherit the folder.
    unsetenv("TEA_DATA");
    EXPECT_EQ(std::filesystem::status(folder.Path() / "tea").permissions(),
              std::filesystem::perms::owner_all);
}

TEST(NativeBridgeTest, MessagesArriveInTheFrameWhateverOneOfThemDoes) {
    NativeBridge native;
    std::vector<std::string> arrived;
    std::thread([&] { native.Send("AppManager", "first"); }).join();
    native.Deliver();  // nobody listens yet
    // The message from the other thread must outlast the delivery without a receiver, since it is
    // expected first in the list below.
    native.SetReceiver([&](const std::string& object, const std::string& method, const std::string& text) {
        arrived.push_back(object + "." + method + " " + text);
        // The throw must neither leave Deliver nor hold back the second message; the direct Call
        // at the end does report it, as a NativeError.
        if (method == "first") throw std::runtime_error("no such method");
    });
    native.Send("CoreManager", "second", "text");
    EXPECT_THAT(arrived, ElementsAre());
    native.Deliver();
    EXPECT_THAT(arrived, ElementsAre("AppManager.first ", "CoreManager.second text"));
    EXPECT_THROW(native.Call("AppManager", "first"), NativeError);
}

TEST(ScriptedPlatformTest, WritesDownWhatThePhoneIsAsked) {
    auto platform = Platform::Scripted();
    platform->native->Call("LocalNotificationManager", "NotificationCancel", {10});
    platform->analytics->LogEvent("Received", {{"token", "abc"}});
    platform->device->OpenInBrowser("http://example.com");
    platform->device->Share("look", "http://example.com", "picture.png");
    EXPECT_THAT(platform->phone->calls,
                ElementsAre("LocalNotificationManager.NotificationCancel 10", "LogEvent Received token=abc",
                            "Open http://example.com", "Share look http://example.com picture.png"));

    // Whoever waits for the identification goes on, and has the advertising answer by then.
    std::vector<std::string> messages;
    platform->native->SetReceiver(
        [&](auto&, const std::string& method, auto&) { messages.push_back(method); });
    platform->native->Call("Activity", "initializeBvRound", {"key", "jp", "gl", "zor"});
    platform->Deliver(0.1);
    EXPECT_THAT(messages, ElementsAre("onStartGenerateIdentify", "onGetAdIdInfo", "onEndGenerateIdentify"));
}

}  // namespace
}  // namespace engine
