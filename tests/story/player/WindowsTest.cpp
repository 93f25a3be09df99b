/*
 * Opens the windows of the novel screen over a bare StoryView and checks what the reader gets to
 * see: text that fits its label, the voice icon, the speaker's name and the height of backlog
 * lines. A fake sound says which voice is playing, and the voice icon is tested by changing it.
 */
#include <gtest/gtest.h>

#include "story/player/NovelUiController.h"
#include "story/player/TextLogDialogController.h"
#include "tests/Furnished.h"
#include "tests/story/driver/FakeStage.h"

using namespace rosarium;

namespace {

struct Windows : testing::Test, Furnished {
    Windows() {
        ui->Connect(*Show("StoryView { }").Get<StoryView>(), sound);
        ui->OpenMessageWindow(true);
        Frame();
    }

    stage::FakeSound sound;
    Ref<NovelUiController> ui = Show("NovelUiController { }").Get<NovelUiController>();
};

TEST_F(Windows, HoldAnyMessage) {
    for (const char* message : {"一", "一\n二\n三\n四", "一\n二\n三\n四\n五\n六"}) {
        ui->SetMessageText(message);
        Frame();
        Label& label = *Find("_message")->Get<Label>();
        Vector2 room = label.GetNode().Size();
        // The height the text wants at the label's present width must not exceed the label's own,
        // even with six lines.
        EXPECT_LE(label.WantedHeight(room.x), room.y) << message;
    }
}

TEST_F(Windows, LetTheReaderKnowWhoSpeaksWhileTheyAreHidden) {
    sound.playing[SoundChannelKind::Voice] = "yorin";
    ui->ShowVoiceIcon("yorin");
    ui->HideUserInterfaces();
    Wait(1);
    EXPECT_FALSE(Find("_window"));
    EXPECT_TRUE(Find("_voiceIndicator"));
    // With the voice gone from the fake sound, one frame is enough to take the icon away.
    sound.playing.clear();
    Frame();
    EXPECT_FALSE(Find("_voiceIndicator"));

    ui->ShowVoiceIcon("yorin");
    // Closing the window removes the icon at once, without a frame in between.
    ui->OpenMessageWindow(false);
    EXPECT_FALSE(Find("_voiceIndicator"));
}

TEST_F(Windows, NameASpeakerWhoSaysNothing) {
    ui->SetNameText("ヨリン");
    ui->OpenNameWindow(true);
    ui->OpenMessageWindow(false);
    EXPECT_TRUE(Sees("ヨリン"));
}

TEST_F(Windows, GiveEachLineOfTheBacklogItsRoom) {
    auto& cell = *Show("TextLogCell { }").Get<TextLogCell>();
    constexpr float line = 44;
    EXPECT_EQ(cell.WantedHeight({"風がやんだ。", {}, {}}), 30 + line + 12);
    EXPECT_EQ(cell.WantedHeight({"「やあ、\n来た来た！」", {"ヨリン"}, {}}), 60 + 2 * line + 12);
}

}  // namespace
