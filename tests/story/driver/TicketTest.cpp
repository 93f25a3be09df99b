/*
 * Checks how tickets, scenes and the effect master are read from JSON: what makes the whole
 * unreadable, what merely drops a part, and how values become names, channels and limited numbers.
 * ReadScene puts braces around a list of members, and ReadOptional adds the required ones, so that
 * a test writes only the member it is about. The last tests cover looking ahead for the resources
 * of coming scenes and saving the position of a reading.
 */
#include <gtest/gtest.h>

#include "core/store/TicketProgression.h"
#include "engine/scene/Game.h"
#include "story/driver/ticket/StoryResources.h"
#include "tests/story/driver/TicketText.h"

namespace rosarium {
namespace {

constexpr const char* kBackground = R"("background": {"img_hash": "room"})";
// Together with the background this is the smallest scene that can be read; leaving out either
// makes it unreadable.
constexpr const char* kCodes = R"("scene_cd": "a", "next_scene_cd": "")";

// The result is empty if a required member is missing or has the wrong type.
Option<StoryScene> ReadScene(const std::string& members) {
    return Json::Parse("{" + members + "}").As<StoryScene>();
}

// Takes the scene out without checking, so it is only for members that cannot make the scene
// unreadable.
StoryScene ReadOptional(const std::string& members) {
    return ReadScene(fmt::format("{}, {}, {}", kCodes, kBackground, members)).Get();
}

TEST(Ticket, RefusesAReadingThatLacksWhatItNeeds) {
    std::string good = SceneText("a", "");
    std::string all = R"("ticket_cd": "t", "story_chapter_cd": "c", "next_ticket_cd": "", )";
    // The flag must be a whole number in the JSON itself: 1.0 and "1" are both refused. An empty
    // list of scenes is fine, but one incomplete scene refuses the whole ticket.
    for (auto& [members, isReadable] : std::vector<std::pair<std::string, bool>>{
             {all + R"("mission_flg": 2, "scenes": [)" + good + "]", true},
             {all + R"("mission_flg": 1, "scenes": [])", true},
             {all + R"("mission_flg": 1.0, "scenes": [])", false},
             {all + R"("mission_flg": "1", "scenes": [])", false},
             {all + R"("scenes": [])", false},
             {all + R"("mission_flg": 1, "scenes": {})", false},
             {all + R"("mission_flg": 1, "scenes": [)" + good + ", null]", false},
             {all + R"("mission_flg": 1, "scenes": [)" + good + R"(, {"scene_cd": "b"}])", false},
         }) {
        EXPECT_EQ(StoryTicket::Create(Json::Parse("{" + members + "}")) != nullptr, isReadable) << members;
    }
    EXPECT_EQ(StoryTicket::Create(Json()), nullptr);
}

TEST(Ticket, RefusesAScene) {
    std::string codes = kCodes, background = kBackground;
    std::string character = R"({"position_type": 1, "chara_cd": "1", "main_chara_img": "x", "z_order": 0})";
    // A character object that lacks members refuses the scene, while a list that is not a list at
    // all is merely ignored.
    for (auto& [members, isReadable] : std::vector<std::pair<std::string, bool>>{
             {codes + ", " + background, true},
             {background, false},
             {codes, false},
             {codes + R"(, "background": {"img_hash": 1})", false},
             {R"("scene_cd": 1, "next_scene_cd": "", )" + background, false},
             {codes + ", " + background + R"(, "characters": [)" + character + "]", true},
             {codes + ", " + background + R"(, "characters": [)" + character + R"(, {"chara_cd": "2"}])",
              false},
             {codes + ", " + background + R"(, "characters": "nobody")", true},
         }) {
        EXPECT_EQ(ReadScene(members).NonEmpty(), isReadable) << members;
    }
    // An element that is not an object empties the list, the good character before it included,
    // but the scene stays readable.
    EXPECT_TRUE(ReadOptional(R"("characters": [)" + character + ", 1]").Characters.empty());
}

TEST(Ticket, KeepsTheFirstOfTwoScenesWithOneCode) {
    auto ticket = MakeTicket(
        {SceneText("a", "", R"("story_text": "first")"), SceneText("a", "", R"("story_text": "second")")});
    EXPECT_EQ(ticket->Find("a")->Speech.Text, "first");
}

TEST(Ticket, LeavesOutWhatIsNotWhole) {
    // 4 is still a known effect and 5 is not. An effect written as a string drops the music as
    // well.
    EXPECT_TRUE(ReadOptional(R"("bgm_effect": 4)").Bgm);
    EXPECT_FALSE(ReadOptional(R"("bgm_effect": 5)").Bgm);
    EXPECT_FALSE(ReadOptional(R"("bgm_effect": "1")").Bgm);
    // A delay that is not whole falls back to 0 without losing the music itself.
    EXPECT_EQ(ReadOptional(R"("bgm_effect": 1, "bgm_delay": 1.5)").Bgm->DelaySecondsToStart, 0);
    EXPECT_EQ(ReadOptional(R"("se_effect": 2)").Se->SoundSourceName, "");
    EXPECT_EQ(ReadOptional(R"("se_effect": 3, "se_sound_cd": "7")").Se->SoundSourceName, "BUILDIN_SE/7");
    // A voice needs both its sheet and its code, which are joined as "V/1".
    EXPECT_FALSE(ReadOptional(R"("voice_cd": "1")").Speech.Voice);
    EXPECT_EQ(ReadOptional(R"("voice_cd": "1", "voice_sheet": "V")").Speech.Voice, "V/1");
    EXPECT_FALSE(ReadOptional(R"("name_window_text": "")").Speech.Speaker);
    EXPECT_EQ(ReadOptional(R"("story_text": "")").Speech.Text, "");
    // A shake that lasts no time is left out, although its flag is set.
    EXPECT_FALSE(ReadOptional(R"("textwindow_shake_flg": 1, "textwindow_shake_sec": 0)").TextWindowShake);
    EXPECT_EQ(ReadOptional(R"("frontispiece_subtitle": "s")").Title->Sub, "s");
    EXPECT_FALSE(ReadOptional(R"("cut_in_effect": 1)").CutIn);

    // The list is left open on purpose, so that each case below can close it or add another
    // answer.
    const std::string answers = R"("selection_view_flg": 1, "answers": [{"answer_no": 1, "answer_word": "w",
                                   "next_scene_cd": "b"})";
    EXPECT_EQ(ReadOptional(answers + "]").Choices.size(), 1);
    // One answer with number 0 empties the whole list, so the reader is never offered only some of
    // the choices.
    EXPECT_EQ(ReadOptional(answers + R"(, {"answer_no": 0, "answer_word": "w", "next_scene_cd": "b"}])")
                  .Choices.size(),
              0);
    EXPECT_EQ(ReadOptional(R"("selection_view_flg": 1)").Choices.size(), 0);
}

TEST(Ticket, ReadsAnimationsAndPopUpsOntoTheirChannels) {
    StoryScene scene =
        ReadOptional(R"("flip_1_effect_cd": "rain", "flip_1_position_y": 5, "flip_2_effect_cd": "stop",
        "flip_3_effect_cd": "", "popup_1_effect_cd": "", "popup_2_effect_cd": "heart", "popup_2_position_x": 1,
        "popup_2_position_y": 2, "popup_3_effect_cd": "heart", "popup_3_position_x": 1)");
    std::vector<std::string> read;
    for (auto& effect : scene.AnimationEffects)
        read.push_back(fmt::format("{} {} {} {}", effect.Channel, effect.Effect.GetOrElse("-"),
                                   effect.Position.x, effect.Position.y));
    // Flips take the channels from 1 and pop-ups those from 4, so the second pop-up is on 5.
    // "stop" gives an entry without an effect, and so does an empty pop-up code, whereas an empty
    // flip code gives no entry. A flip may lack a coordinate, which then counts as 0; the third
    // pop-up lacks its y and is left out.
    EXPECT_EQ(read, (std::vector<std::string>{"1 rain 0 5", "2 - 0 0", "4 - 0 0", "5 heart 1 2"}));
}

// The body is the first four parts of the picture's name. The expression is what follows the first
// four parts of the face's name, without folder and extension: "1_aoi_school_front_smile_big"
// gives "smile_big". Where nothing follows, the expression is "no".
TEST(Ticket, NamesBodyAndExpressionOfACharacter) {
    struct Case {
        const char *image, *face, *body, *expression;
    };
    for (auto& [image, face, body, expression] : {
             Case{"1_aoi_school_front_x_y", "/f/1_aoi_school_front_smile_big.png", "1_aoi_school_front",
                  "smile_big"},
             Case{"1_aoi", "1_aoi_school_front.png", "1_aoi", "no"},
             Case{"", "", "", "no"},
         }) {
        Scenes::Character character =
            ReadOptional(fmt::format(R"("characters": [{{"position_type": 1, "chara_cd": "1", "z_order": 0,
                                         "main_chara_img": "{}", "changed_face_img": "{}", "chara_effect": 0}}])",
                                     image, face))
                .Characters.at(0);
        EXPECT_EQ(character.ImageName, body);
        EXPECT_EQ(character.ExpressionName, expression);
        EXPECT_EQ(character.Effect, Scenes::Character::Show);
    }
}

TEST(Ticket, KeepsNumbersWhereTheyCannotOverflow) {
    // Both ends of the int range are tried, because the numbers are used in later arithmetic.
    for (int extreme : {INT32_MIN, INT32_MAX}) {
        Scenes::Character character =
            ReadOptional(fmt::format(R"("characters": [{{"chara_cd": "1", "main_chara_img": "x", "z_order": 0,
                                         "position_type": {0}, "shake_pattern": {0}, "shake_count": {0}}}])",
                                     extreme))
                .Characters.at(0);
        auto effects = ReadStoryEffects(Json::Parse(fmt::format(
            R"([{{"flip_cd": "f", "loop_count": {}, "template_name": "t", "animation_name": "a"}}])",
            extreme)));
        // Widened to 64 bits before std::abs, since the absolute value of INT32_MIN does not fit
        // into an int.
        for (int64_t read :
             {character.PositionId, character.ShakePattern, character.ShakeCount, effects->at(0).loop_count})
            EXPECT_LT(std::abs(read), 1'000'000) << extreme;
        EXPECT_LT(character.ShakeCount, 100) << "the reader cannot go on before they are over";
    }
}

// One incomplete row refuses the whole master. An empty list is a valid master without effects,
// but an object is none.
TEST(Ticket, TakesTheEffectMasterWholeOrNotAtAll) {
    std::string row = R"({"flip_cd": "f", "loop_count": 2, "template_name": "t", "animation_name": "a"})";
    EXPECT_EQ(ReadStoryEffects(Json::Parse("[" + row + "]"))->at(0).loop_count, 2);
    EXPECT_TRUE(ReadStoryEffects(Json::Parse("[]")));
    EXPECT_FALSE(ReadStoryEffects(Json::Parse("[" + row + R"(, {"flip_cd": "g"}])")));
    EXPECT_FALSE(ReadStoryEffects(Json::Parse("{}")));
}

TEST(StoryResources, NameWhatTheNextScenesNeed) {
    auto ticket = MakeTicket({
        SceneText("a", "", R"("selection_view_flg": 1, "answers": [
            {"answer_no": 1, "answer_word": "", "next_scene_cd": "b"},
            {"answer_no": 2, "answer_word": "", "next_scene_cd": "c"}])"),
        SceneText("b", "d", R"("cut_in_file": "letter", "voice_sheet": "V", "voice_cd": "1")"),
        SceneText("c", "a", R"("voice_sheet": "V", "voice_cd": "2")"),
        SceneText("d", "",
                  R"("popup_1_effect_cd": "heart", "popup_1_position_x": 0, "popup_1_position_y": 0)"),
    });
    // The nearest scenes come first: both answers of a, then d, which follows b. Scene c leads
    // back to a, and the starting scene is not listed again.
    std::string codes;
    for (const StoryScene* scene : ScenesAhead(*ticket, ticket->Scenes[0], 9)) codes += scene->Code;
    EXPECT_EQ(codes, "bcd");
    // The last argument limits how many scenes are returned.
    EXPECT_EQ(ScenesAhead(*ticket, ticket->Scenes[0], 1).size(), 1);

    StoryResources resources;
    for (size_t i : {0, 1, 2}) resources.Add(ticket->Scenes[i]);
    // All of these scenes share one background, which is listed only once.
    EXPECT_EQ(resources.Backgrounds, std::vector<std::string>{"/room"});
    EXPECT_EQ(resources.CutIns, std::vector<std::string>{"letter"});
    EXPECT_EQ(resources.Voices, (std::vector<std::string>{"V/1", "V/2"}));
    EXPECT_FALSE(resources.NeedsEffects);
    resources.Add(ticket->Scenes[3]);
    EXPECT_TRUE(resources.NeedsEffects) << "pop-ups are effects, too";
}

// Saves a position, reads it back and removes it. The kind decides whether a story counts as
// suspended: the bonus story does, but once a prologue has been saved over it the answer is no.
TEST(TicketProgression, RemembersTheReadingThatWasLeft) {
    Game game;
    EXPECT_FALSE(TicketProgression::Load());
    TicketProgression left{StoryKind::BonusNormal, "c", "t", "s", 3};
    left.Save();
    EXPECT_EQ(TicketProgression::Load(), left);
    EXPECT_TRUE(TicketProgression::IsStorySuspended());
    left.Kind = StoryKind::Prologue;
    left.Save();
    EXPECT_FALSE(TicketProgression::IsStorySuspended());
    // After this, Load finds nothing again, just as at the beginning of the test.
    TicketProgression::Remove();
    EXPECT_FALSE(TicketProgression::Load());
}

}  // namespace
}  // namespace rosarium
