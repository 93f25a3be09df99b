/*
 * Taps through a dialog with two answers and checks when one of them counts as given.
 */
#include <gtest/gtest.h>

#include "story/player/NovelUiController.h"
#include "tests/Furnished.h"
#include "tests/story/driver/FakeStage.h"

using namespace rosarium;

namespace {

struct Choices : testing::Test, Furnished {
    Choices() { ui->Connect(*Show("StoryView { }").Get<StoryView>(), sound); }
    void Offer(std::vector<std::string> items) {
        ui->OpenSelectItemDialog({{}, "寒くは、なかったか。", std::move(items)},
                                 [this](size_t answer) { answers.push_back(answer); });
    }

    stage::FakeSound sound;
    Ref<NovelUiController> ui = Show("NovelUiController { }").Get<NovelUiController>();
    std::vector<size_t> answers;
};

TEST_F(Choices, AreSettledOnceTheReaderIsSure) {
    Offer({"少しだけ", "平気です"});
    Frame();
    Tap("少しだけ");  // meant for the page before
    Wait(1);
    Tap("決める");
    // Still modal: the tap in the dialog's first frame chose nothing, so a second later there was
    // nothing to settle.
    EXPECT_TRUE(ui->IsModal());

    // Choosing again drops the first choice, so the index that arrives is 1, the second item. The
    // tap on 選びなおす after settling neither reopens the choice nor adds an answer.
    Tap("少しだけ");
    Tap("平気です");
    Tap("選びなおす");
    Tap("平気です");
    Tap("決める");
    Tap("選びなおす");
    Wait(1);
    EXPECT_EQ(answers, std::vector<size_t>{1});
    EXPECT_FALSE(ui->IsModal());
}

}  // namespace
