/*
 * Shows what follows a ticket: the chapter and progress, the news in a dialog with one page at a
 * time, and a button that leads on. Build takes the standing first, adds the pages from
 * CreateInformations and counts those still to come. WayOn turns that count and the result into
 * the next step, both for the button's text and for its click. After an ending a voice plays, and
 * the ending can be shared if the character's story has a fork.
 */
#include "assets/sound/Speak.h"
#include "events/scenario/BonusNews.h"
#include "events/scenario/Voices.h"
#include "events/scenario/story/ClearInfo.h"
#include "events/scenario/story/StoryScreen.h"
#include "events/shell/EventShare.h"
#include "events/state/EventRewards.h"
#include "events/state/Lookup.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"
#include "rewards/RewardLine.h"
#include "story/catalogue/complete/InformationDialog.h"
#include "story/catalogue/views/ProgressionGauge.h"

namespace rosarium::scenario {
namespace {

// The mission at which that character's story branches; empty when it has none.
std::string ForkOf(const ScenarioEvent& event, const std::string& eventCharaCode) {
    auto story = FirstWith(event.story_list, &ScenarioEvent::Story::event_chara_cd, eventCharaCode);
    if (!story) return "";
    // The chapters are searched in their order, and the first mission that selects a route is
    // taken.
    for (const ScenarioEvent::Chapter& chapter : story->chapter_list) {
        auto fork = FirstWith(chapter.mission, &ScenarioEvent::Chapter::Mission::mission_type,
                              StoryConfig::MissionGroupCodeSelectRouteMission);
        if (fork) return fork->mission_cd;
    }
    return "";
}

// After a ticket: what was read, what that has brought, page by page, and one way on.
class ScenarioEventStoryCompleteTicketSceneController : public ScenarioStoryScreen {
  public:
    static void Describe(Description& d) {
        using Self = ScenarioEventStoryCompleteTicketSceneController;
        d.Has(MEMBERS(Self, _backdrop, _headerImage, _chapterNo, _progress, _gauge, _message))
            .Has(MEMBERS(Self, _dialog, _nextText, _shareButton, OnClickNext, PlayVoice, Share));
    }

  private:
    const StorySceneParam& Param() { return Given(EventStoryRoute); }
    const StoryCompleteticket& Result() { return Param().CompleteTicket; }
    const UserStatus& Status() const { return _standing.eventStatus; }

    std::string FirstBgmState() override { return "CompleteTicket"; }

    ScreenPlan Plan() override {
        return WithStanding(EventPlan())
            .Masters(Reward::Masters())
            .Packages(Reward::Packages(), PackageTextureChara);
    }

    void Build(const Replies& replies) override {
        // Comes first, since the route and status used by everything below are read from it.
        _standing = Standing(replies);
        _backdrop->Show(*this);
        Files().Show(*_headerImage, "scenes/story/complete_titles/" + _standing.Route() + ".png");
        ShowTicket();
        // Must run before ShowButton, which depends on the number of pages counted here.
        ShowInformations();
        ShowButton();
        // The shared picture is named after the mission at the fork, so a story without one has
        // nothing to share.
        _shareButton->SetActive(Result().route_end && !ForkOf(Event(), Status().event_chara_cd).empty());
    }

    // The pages were already added in Build, so the dialog can be presented as soon as the screen
    // is open.
    void Opened() override {
        _dialog->Present();
        PlayVoice();
    }

    void ShowTicket() {
        // When the status leads to no chapter, the number comes from the result of the ticket. The
        // same number then serves the heading and the message.
        auto chapter = CurrentStoryChapter(Event(), Status());
        const int number = chapter ? chapter->story_num : Result().chapter_order_no;
        const std::string ticket =
            Localize("SCENARIO_EVENT_STORY_COMPLETE_TICKET_NUMBER", number, Result().ticket_order_no);
        _chapterNo->SetText(Localize("SCENARIO_EVENT_STORY_CHAPTER_NUMBER_FORMAT", number));
        // After an ending the message names that ending, otherwise the chapter and ticket.
        _message->SetText(Localize("SCENARIO_EVENT_STORY_COMPLETE_MESSAGE",
                                   Result().route_end ? CurrentRouteEndName(Event(), Status()) : ticket));
        _gauge->SetProgression(Result().ticket_order_no, Result().last_ticket_order_no);
    }

    // He speaks only after an ending.
    void PlayVoice() {
        if (!Result().route_end) return;
        StartRoutine(Speak(_voices.SelectVoice(Event(), Status(), VoiceIdentification::TIMING_STORY_CLEAR)));
    }

    // --- the news ---

    void ShowInformations() {
        const bool isAnnounced = IsSecretEndAnnounced(Event(), _standing.Route());
        const std::vector<ClearInfo> infos = CreateInformations(Event(), _standing, Param(), isAnnounced);
        for (const ClearInfo& info : infos) AddPage(info);
        // One page is already in sight, so 3 pages leave 2. With no pages this is -1, which WayOn
        // treats like 0; the size is made signed before the subtraction so that it cannot wrap
        // round.
        _pagesLeft = int(infos.size()) - 1;
        // Without news the dialog's place is free, and the progress moves there.
        if (infos.empty()) _progress->SetAnchoredPosition(_dialog->GetNode().AnchoredPosition());
    }

    void AddPage(const ClearInfo& info) {
        using enum ClearInfo::InfoKind;
        // The name of the view must suit the page: the mission and the epilogue both show a face
        // and share one. A new kind needs a case here, or it adds no page while _pagesLeft still
        // counts it.
        switch (info.Kind) {
            case Mission: _dialog->Add("FaceView", {MissionPage()}); return;
            case Bonus: _dialog->Add("RewardView", {BonusPage(info)}); return;
            case SecretEnd: _dialog->Add("SecretEndView", {SecretEndPage(info)}); return;
            case Epilogue: _dialog->Add("FaceView", {EpiloguePage(info)}); return;
        }
    }

    // A character handed over with the route goes before the one in her status, so the pages with
    // a face can show someone other than her partner.
    std::string Him() { return Param().CharaCd.empty() ? Status().chara_cd : Param().CharaCd; }

    Information MissionPage() {
        using namespace VoiceIdentification;
        return {.title = Localize("SCENARIO_EVENT_STORY_COMPLETE_MISSION_TITLE"),
                .message = Localize("SCENARIO_EVENT_STORY_COMPLETE_MISSION_MESSAGE"),
                .picture = PictureOf::CharaFace(Him()),
                .voice = FindVoiceByTiming(Event(), Status(), TIMING_MISSION_CLEAR, Him())};
    }

    Information BonusPage(const ClearInfo& info) {
        constexpr int longestVoiceText = 29;
        RewardLine line(info.reward, ScenarioEventRewards.WithVoiceLength(longestVoiceText));
        Information page{.title = Localize("NEWS_BONUS_TITLE"),
                         .lead = Localize("SCENARIO_EVENT_STORY_COMPLETE_GOT_BONUS", info.Name),
                         .message = line.GetDisplayPresentName(),
                         .note = EventRewards::WhereaboutsOf(info.reward),
                         .reward = info.reward};
        // Only this kind gets a picture of its own, the face of the character. For the others the
        // page carries just the reward.
        if (info.reward.kind == RewardKind::SpecialStory) page.picture = PictureOf::CharaFace(Him());
        return page;
    }

    // The name is that of the secret end, while the picture depends on the route alone.
    Information SecretEndPage(const ClearInfo& info) {
        return {.title = Localize("SCENARIO_EVENT_STORY_COMPLETE_UNLOCK_SECRET_END", info.Name),
                .picture = Files().File("common/routes/secret/" + _standing.Route() + "_c.png")};
    }

    Information EpiloguePage(const ClearInfo& info) {
        // For an epilogue the name holds its preview, with line breaks already put in by
        // CreateInformations.
        return {.title = Localize("SCENARIO_EVENT_STORY_COMPLETE_UNLOCK_EPILOGUE"),
                .message = info.Name,
                .picture = PictureOf::CharaFace(Him())};
    }

    // --- the way on ---

    enum class Way { NextBonus, Epilogue, Mypage, NextScene, StoryList };

    // The order of the tests matters. Unseen pages come before everything else, and an unlocked
    // epilogue goes before my page, which would otherwise be chosen after an ending. With neither,
    // ticket 3 of 5 leads to the next scene and ticket 5 of 5 to the story list.
    Way WayOn() {
        if (_pagesLeft > 0) return Way::NextBonus;
        if (IsEpilogueUnlocked(Event(), Status(), Result())) return Way::Epilogue;
        if (Result().route_end) return Way::Mypage;
        return Result().ticket_order_no < Result().last_ticket_order_no ? Way::NextScene : Way::StoryList;
    }

    void ShowButton() {
        // In the order of Way, whose value is the index: Mypage is 2 and takes the third text. A
        // new way needs its text at the same place.
        constexpr const char* texts[] = {"SCENARIO_EVENT_STORY_COMPLETE_NEXT_BONUS",
                                         "SCENARIO_EVENT_STORY_COMPLETE_TO_EPILOGUE",
                                         "SCENARIO_EVENT_STORY_COMPLETE_TO_MYPAGE",
                                         "SCENARIO_EVENT_STORY_COMPLETE_NEXT_SCENE", "GO_TO_STORY_LIST"};
        _nextText->SetText(Localize(texts[int(WayOn())]));
    }

    // The way is worked out anew at the click from the same values as the button's text, so the
    // two agree as long as ShowButton runs after each change of _pagesLeft.
    Routine<> OnClickNext() {
        switch (WayOn()) {
            case Way::NextBonus: co_return OnNextReward();
            case Way::Epilogue: co_return OnClickEpilogueButton();
            case Way::Mypage: co_return OpenScene(MypageRoute);
            case Way::NextScene: co_return co_await ReadNextTicket();
            case Way::StoryList: co_return OpenStoryList(_standing.Route());
        }
    }

    // The count goes down before the button is set. From three pages it goes 2, 1, 0, and at 0 the
    // text changes from the next bonus to the way out of this screen.
    void OnNextReward() {
        --_pagesLeft;
        _dialog->Next();
        ShowButton();
    }

    void OnClickEpilogueButton() {
        // Set before the scene opens, so that the history behind the epilogue shop is my page and
        // not this finished ticket.
        AppSceneManager::Instance().SetSceneHistory(MypageRoute.name);
        OpenScene(EpilogShopScene);
    }

    // The ending is named after her partner, who may share his route with another.
    Routine<> Share() {
        const UserStatus& her = Status();
        // Both the character and the route type must match, since one character has several
        // endings. If no row fits, the text is made with an empty name.
        auto ending = FirstOption(Event().end_name_list, [&](const ScenarioEvent::Endname& row) {
            return row.event_chara_cd == her.event_chara_cd && row.route_type == her.route_type;
        });
        std::string text =
            Localize("SNS_SHARING_SCENARIO_EVENT_STORY_END", Event().title,
                     GetRouteName(Event(), her.event_route_cd), ending ? ending->end_name : "");
        // The picture is found by the fork's mission and her route type, the same pair that the
        // glimpse of an ending uses.
        return ShareEventPicture(*this, text,
                                 EndingPreview(ForkOf(Event(), her.event_chara_cd), her.route_type));
    }

    int _pagesLeft = 0;  // behind the one in sight
    VoiceController _voices;
    Ref<EventBackdrop> _backdrop;
    Ref<Picture> _headerImage;
    Ref<Label> _chapterNo, _message, _nextText;
    Ref<Node> _progress, _shareButton;
    Ref<ProgressionGauge> _gauge;
    Ref<InformationDialog> _dialog;
};
REGISTER_COMPONENT(ScenarioEventStoryCompleteTicketSceneController);

}  // namespace
}  // namespace rosarium::scenario
