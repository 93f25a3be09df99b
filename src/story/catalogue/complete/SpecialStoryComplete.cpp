/*
 * Closes the reading of a special story: Build finds the story by its ticket, sets up header and
 * button, and lets the subclass add its news through Tell. One subclass serves premium and secret
 * stories, the other the point of view, which may bring a present. Both take face and voice from
 * _sceneContext, and the button leads back to the chapter list.
 */
#include "story/catalogue/complete/SpecialStoryComplete.h"

#include "engine/base/Log.h"
#include "foundations/LanguageManager.h"
#include "rewards/RewardLine.h"
#include "story/catalogue/ReadingModes.h"

namespace rosarium {
namespace {

bool IsSecretStory(const StorySpecial& story) { return story.type == "epi"; }

// A type other than "his", "prl" and "epi" gets the premium title.
std::string GetChapterText(const StorySpecial& story) {
    if (story.type == "his") return Localize("POV_END_TITLE");
    if (story.type == "prl") return Localize("PROLOGUE_END_TITLE");
    return Localize(IsSecretStory(story) ? "SECRET_END_TITLE" : "PREMIUM_END_TITLE");
}

// A premium or a secret story.
class SimpleStoryCompleteController : public SpecialStoryComplete {
    void Tell(const StorySpecial& story) override {
        // Premium and secret stories differ in this text alone; layout, face and voice section are
        // the same.
        const char* lead =
            IsSecretStory(story) ? "READ_COMPLETE_SECRET_STORY" : "READ_COMPLETE_PREMIUM_STORY";
        _dialog->Add("FaceView", {{.title = Localize("NEWS_READ_TITLE"),
                                   .message = Localize(lead, story.title),
                                   .picture = _sceneContext.Face(),
                                   .voice = _sceneContext.FindVoice(StoryVoices::PremiumStoryComplete)}});
    }
};
REGISTER_COMPONENT(SimpleStoryCompleteController);

// His point of view. Its present is shown when it has just been bought.
class PovStoryCompleteController : public SpecialStoryComplete {
    ScreenPlan Plan() override {
        ScreenPlan plan = SpecialStoryComplete::Plan();
        // Must test the same condition as Tell, which looks for a present after a purchase alone
        // and then needs these masters and packages.
        if (Read().IsJustPurchased) plan.Masters(Reward::Masters()).Packages(Reward::Packages());
        return plan;
    }

    // The partner is taken from the reading, not from the story record.
    std::string CharaCodeOf(const StorySpecial&) override { return Read().CharaCode; }

    void Tell(const StorySpecial& story) override {
        const std::string title = Localize("NEWS_READ_TITLE");
        Reward present = Read().IsJustPurchased ? Reward::OfPresent(story.present_cd) : Reward();
        // Covers both a replay and a purchase whose present comes out empty: the page then shows
        // his face, without a reward or voice.
        if (!present) {
            _dialog->Add("FaceView", {{.title = title,
                                       .message = Localize("READ_COMPLETE_POV_STORY", story.title),
                                       .picture = _sceneContext.Face()}});
            return;
        }
        // Here the sentence about the story moves to the lead, because the message names the
        // present.
        _dialog->Add("RewardView", {{.title = title,
                                     .lead = Localize("READ_COMPLETE_POV_STORY", story.title),
                                     .message = RewardLine(present).GetPresentNameWithQt(),
                                     .reward = present,
                                     .voice = _sceneContext.FindVoice(SectionOf(story))}});
    }

    // The route picks the voice section: "a" and "b" have their own, and any other value, an empty
    // one included, falls back to PovComplete.
    static const char* SectionOf(const StorySpecial& story) {
        if (story.route == "a") return StoryVoices::ARoutePovComplete;
        return story.route == "b" ? StoryVoices::BRoutePovComplete : StoryVoices::PovComplete;
    }
};
REGISTER_COMPONENT(PovStoryCompleteController);

}  // namespace

void SpecialStoryComplete::Build(const Replies& replies) {
    auto story = Masters::FindBy<&StorySpecial::ticket_cd>(Read().TicketCode);
    if (!story) {
        LOG_WARNING("the ticket {} belongs to no special story", Read().TicketCode);
        // Without a story there is no title or news to build, so the screen leaves at once as if
        // the button had been tapped.
        return OnClickNext();
    }
    // Has to come before Tell, whose pages read the _sceneContext that is filled here.
    SetupHeader(replies, CharaCodeOf(*story), Read().ChapterVoiceCharaCode, GetChapterText(*story));
    SetButtonTitle("GO_TO_STORY_LIST");
    Tell(*story);
}

void SpecialStoryComplete::OnClickNext() {
    ReadingModes::Around(*this).ChangeMode(StorySceneId::ChapterSelect);
}

}  // namespace rosarium
