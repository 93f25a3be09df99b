/*
 * Reads a scene and its parts from the fields of a ticket's data. StoryScene::Read takes the
 * required fields and the characters itself and leaves each other part to a helper, which returns
 * nothing when the scene does not speak of that part or gives it an unusable value. The difference
 * matters later: an absent Bgm or animation leaves the running one alone, while an absent cut-in
 * clears its layer.
 */
#include "story/driver/ticket/StoryScene.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace rosarium {
namespace Scenes {
namespace {

constexpr int mostCounted = 9999;  // beyond every place and pattern
constexpr int mostShakes = 30;     // no tap ends them before
constexpr int mostSeconds = 3600;
constexpr int farthest = 100000;

// "1_aoi_school_front_smile" names a body and, behind its fourth part, an expression.
size_t EndOfBody(const std::string& name) {
    // Finds the fourth underscore, which is at index 18 in the name above, so the body is
    // "1_aoi_school_front". With fewer than four the result is npos.
    size_t end = name.find('_');
    for (int part = 1; part < 4 && end != std::string::npos; ++part) end = name.find('_', end + 1);
    return end;
}

std::string ExpressionOf(const std::string& path) {
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole path is the name.
    std::string name = path.substr(path.rfind('/') + 1);
    name.resize(std::min(name.size(), name.rfind('.')));
    size_t end = EndOfBody(name);
    // "no" stands for a missing expression: no fourth underscore, or nothing behind it. For an
    // empty name size() - 1 wraps to the largest value, which npos still equals.
    // "a/1_aoi_school_front_smile.png" gives "smile".
    return end >= name.size() - 1 ? "no" : name.substr(end + 1);
}

// A sheet and a cue name a sound only together.
Option<std::string> SoundName(const std::string& sheet, const std::string& code) {
    if (sheet.empty() || code.empty()) return {};
    return sheet + "/" + code;
}

ImagePosition PositionNamed(const std::string& name) {
    if (name == "left") return ImagePosition::LeftFit;
    if (name == "right") return ImagePosition::RightFit;
    // Any other name, also an unknown one, means the middle.
    return ImagePosition::Origin;
}

// False when one of the objects is no T. A list that holds anything else counts as empty.
template <class T>
bool ReadAll(Fields& fields, FieldNames<1> name, std::vector<T>& records) {
    std::vector<Json> list;
    fields.Optional(name, list);
    // One entry that is no object empties the list, and the result is then true with no records.
    // Of three objects with one unreadable, two records remain and the result is false.
    if (!std::ranges::all_of(list, &Json::IsObject)) list.clear();
    records = SelectSome(list, &Json::As<T>);
    return records.size() == list.size();
}

Option<Bgm> ReadBgm(Fields& fields) {
    Bgm bgm{.Effect = {}};
    std::string sheet, code;
    fields.Optional("bgm_cd, bgm_sheet, bgm_effect", code, sheet, bgm.Effect);
    fields.Within(0, mostSeconds).Optional("bgm_delay", bgm.DelaySecondsToStart);
    // Such an effect means that the scene says nothing about music, not that it ends it.
    if (bgm.Effect < Bgm::Play || bgm.Effect > Bgm::Stop) return {};
    bgm.SoundSourceName = sheet + "/" + code;
    return bgm;
}

Option<Se> ReadSe(Fields& fields) {
    Se se{.Effect = {}};
    std::string code;
    fields.Optional("se_sound_cd, se_effect", code, se.Effect);
    // This has to come before the log line, which uses the effect as an index. The names there
    // must keep the order of the enum from Play to Loop.
    if (se.Effect < Se::Play || se.Effect > Se::Loop) return {};
    constexpr const char* effects[] = {"Play", "Stop", "Loop"};
    LOG_INFO("SE CODE = {} , effect = {}", code, effects[se.Effect - Se::Play]);
    se.SoundSourceName = SoundName("BUILDIN_SE", code).GetOrElse("");
    return se;
}

Speech ReadSpeech(Fields& fields) {
    Speech speech;
    std::string sheet, code;
    fields.Optional("story_text, name_window_text, voice_cd, voice_sheet", speech.Text, speech.Speaker, code,
                    sheet);
    // An empty name counts as no speaker at all.
    speech.Speaker = speech.Speaker.Filter([](auto& name) { return !name.empty(); });
    speech.Voice = SoundName(sheet, code);
    return speech;
}

ScreenEffect ReadScreenEffect(Fields& fields) {
    std::string filter, color;
    int shake = 0, flash = 0;
    fields.Optional("filter, change_color, shake, flash_flg", filter, color, shake, flash);
    ScreenEffect effect{.WillFlash = flash == 1};
    if (filter == "shiro") effect.Filter = FilterType::Whiteness;
    if (filter == "kuro") effect.Filter = FilterType::Darkness;
    if (color == "mono") effect.ChangeColor = ChangeColorType::Monochrome;
    if (color == "sepia") effect.ChangeColor = ChangeColorType::Sepia;
    // Zero stands for no shake. Other numbers are cast unchecked, and those without a case yield
    // no command later.
    if (shake != 0) effect.Shake = static_cast<ShakeType>(shake);
    return effect;
}

Option<TextWindowShake> ReadTextWindowShake(Fields& fields) {
    TextWindowShake shake;
    int flag = 0;
    fields.Optional("textwindow_shake_flg, textwindow_shake_sec", flag, shake.Duration);
    fields.Within(-farthest, farthest)
        .Optional("textwindow_shake_max_width, textwindow_shake_max_height", shake.MaxWidth, shake.MaxHeight);
    // Both are needed: the flag must be exactly 1, and a shake of no length is dropped.
    if (flag != 1 || shake.Duration == 0) return {};
    return shake;
}

Option<Title> ReadTitle(Fields& fields) {
    Title title;
    fields.Optional("frontispiece_title, frontispiece_subtitle", title.Main, title.Sub);
    if (title.Main.empty() && title.Sub.empty()) return {};
    return title;
}

Option<CutIn> ReadCutIn(Fields& fields) {
    CutIn cutIn;
    fields.Optional("cut_in_file, cut_in_effect", cutIn.ImageName, cutIn.Effect);
    // The file name decides, so even an effect that only hides needs one; without it the whole
    // cut-in is absent.
    if (cutIn.ImageName.empty()) return {};
    return cutIn;
}

Option<AnimationEffect> ReadAnimation(Fields& fields, int channel, FieldNames<4> names) {
    std::string code;
    int x = 0, y = 0, z = 0;
    fields.Optional(names, code, x, y, z);
    // An empty code leaves the channel as it is. "stop" gives an effect with the channel alone,
    // which ends what runs there.
    if (code.empty()) return {};
    if (code == "stop") return AnimationEffect{channel};
    return AnimationEffect{
        channel, code, {static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)}};
}

// Unlike an animation it ends with an empty code, and needs its place.
Option<AnimationEffect> ReadPopup(Fields& fields, int channel, FieldNames<3> names) {
    Option<std::string> code;
    Option<int> x, y;
    fields.Optional(names, code, x, y);
    // A code that is present but empty ends the popup; one that is absent, or lacks x or y,
    // changes nothing.
    if (code == "") return AnimationEffect{channel};
    if (!ExistsAll(code, x, y)) return {};
    return AnimationEffect{channel, code, {static_cast<float>(*x), static_cast<float>(*y)}};
}

std::vector<AnimationEffect> ReadAnimationEffects(Fields& fields) {
    // The numbers must differ, since a resumed reading keeps one animation for each channel.
    // Compact then drops the channels about which the scene says nothing.
    const Option<AnimationEffect> channels[] = {
        ReadAnimation(fields, 1, "flip_1_effect_cd, flip_1_position_x, flip_1_position_y, flip_1_position_z"),
        ReadAnimation(fields, 2, "flip_2_effect_cd, flip_2_position_x, flip_2_position_y, flip_2_position_z"),
        ReadAnimation(fields, 3, "flip_3_effect_cd, flip_3_position_x, flip_3_position_y, flip_3_position_z"),
        ReadPopup(fields, 4, "popup_1_effect_cd, popup_1_position_x, popup_1_position_y"),
        ReadPopup(fields, 5, "popup_2_effect_cd, popup_2_position_x, popup_2_position_y"),
        ReadPopup(fields, 6, "popup_3_effect_cd, popup_3_position_x, popup_3_position_y"),
    };
    return Compact(channels);
}

std::vector<SelectOption> ReadChoices(Fields& fields) {
    int hasChoices = 0;
    fields.Optional("selection_view_flg", hasChoices);
    std::vector<SelectOption> options;
    // A single unreadable answer discards them all, and the scene then goes on to its
    // NextSceneCode like one without choices.
    if (hasChoices == 0 || !ReadAll(fields, "answers", options)) return {};
    return options;
}

}  // namespace

void Background::Read(Fields& fields) {
    fields.Required("img_hash", ImageName);
    ImageName = "/" + ImageName;
    std::string from, to;
    float duration = 0.5f;
    fields.Optional("base_color, effect", BaseColor, Effect);
    fields.Optional("init_position, move_direction, move_duration", from, to, duration);
    fields.Within(-farthest, farthest).Optional("scroll_x, scroll_y", ScrollVelocity.x, ScrollVelocity.y);
    // An effect outside the known range is replaced by None and does not make the scene fail.
    if (Effect < None || Effect > SlowZoomOut) Effect = None;
    // A movement needs both ends; with one of them missing the duration is ignored too.
    if (!from.empty() && !to.empty())
        MovementVector = Scenes::MovementVector{PositionNamed(from), PositionNamed(to), duration};
    // The data counts the vertical scroll the other way round: a scroll_y of 20 is kept as -20.
    ScrollVelocity.y = -ScrollVelocity.y;
}

void Character::Read(Fields& fields) {
    std::string face;
    // Starting at 1 makes a character blink unless the data says 0 or less.
    int blink = 1;
    fields.Within(0, mostCounted).Required("position_type", PositionId);
    fields.Required("chara_cd, main_chara_img, z_order", Code, ImageName, ZOrder);
    fields.Optional("changed_face_img, face_blink_flg, chara_effect", face, blink, Effect);
    fields.Within(0, mostCounted).Optional("shake_pattern", ShakePattern);
    fields.Within(0, mostShakes).Optional("shake_count", ShakeCount);
    // Keeps the body alone, as the expression is taken from the face image below. A name without a
    // fourth underscore stays whole, because npos is never the smaller value.
    ImageName.resize(std::min(ImageName.size(), EndOfBody(ImageName)));
    ExpressionName = ExpressionOf(face);
    if (Effect < Show) Effect = Show;
    Blink = blink > 0;
}

void SelectOption::Read(Fields& fields) {
    fields.Required("answer_no, answer_word, next_scene_cd", Id, Text, NextScene);
    // Answer numbers begin at 1.
    if (Id < 1) fields.Refuse("answer_no");
}

}  // namespace Scenes

void StoryScene::Read(Fields& fields) {
    fields.Required("scene_cd, next_scene_cd, background", Code, NextSceneCode, Background);
    // Characters are judged more strictly than answers: one that cannot be read refuses the field,
    // while a broken answer only costs the scene its choices.
    if (!Scenes::ReadAll(fields, "characters", Characters)) fields.Refuse("characters");
    fields.Optional("auto_play_duration", AutoPlayWaitSeconds);
    Speech = Scenes::ReadSpeech(fields);
    Choices = Scenes::ReadChoices(fields);
    Bgm = Scenes::ReadBgm(fields);
    Se = Scenes::ReadSe(fields);
    AnimationEffects = Scenes::ReadAnimationEffects(fields);
    CutIn = Scenes::ReadCutIn(fields);
    Effect = Scenes::ReadScreenEffect(fields);
    TextWindowShake = Scenes::ReadTextWindowShake(fields);
    Title = Scenes::ReadTitle(fields);
}

}  // namespace rosarium
