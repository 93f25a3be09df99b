/*
 * Carries out the @ lines by changing what the compiler will write next. Direct takes the first
 * word and hands the rest to the handler of that name, or to Act when it is a person's id. What
 * lasts on the stage goes into _stage, which later messages repeat; what belongs to one message
 * waits in _once, _backgroundOnce or _actorsOnce until the next FinishScene uses it up. Read turns
 * a runtime_error thrown here into a fault of the line.
 */
#include <fmt/ranges.h>

#include <ranges>
#include <stdexcept>

#include "localgame/StoryCompiler.h"

// What the lines with an @ do.
namespace localgame::script {
namespace {

int64_t Whole(const std::string& number) { return static_cast<int64_t>(ReadNumber(number)); }

// By these letters the client knows a picture that is wider than the widest screen. Any other with such a name
// would stand between black strips on a tablet.
void ExpectNameOfOrdinaryWidth(const std::string& picture) {
    // "storm" and "town" are refused, while "st_castle" passes with its underscore.
    for (std::string wide : {"st", "to"})
        if (picture.starts_with(wide) && !picture.starts_with(wide + "_"))
            throw std::runtime_error(
                fmt::format("'{}' would count as extra wide: call it otherwise, or {}_…", picture, wide));
}

}  // namespace

void Compiler::Direct(Words words) {
    static const std::map<std::string, void (Compiler::*)(Words&), std::less<>> directions{
        {"chapter", &Compiler::Chapter}, {"next", &Compiler::Next},
        {"mission", &Compiler::Mission}, {"background", &Compiler::Background},
        {"picture", &Compiler::Picture}, {"music", &Compiler::Music},
        {"sound", &Compiler::Sound},     {"cutin", &Compiler::Cutin},
        {"title", &Compiler::Title},     {"filter", &Compiler::Filter},
        {"color", &Compiler::Color},     {"flash", &Compiler::Flash},
        {"shake", &Compiler::Shake},     {"window", &Compiler::Window},
        {"effect", &Compiler::Effect},   {"popup", &Compiler::Popup},
        {"auto", &Compiler::Auto},       {"wait", &Compiler::Wait},
        {"dress", &Compiler::Dress}};
    std::string name = words.TakeFirst("the direction");
    // Directions are looked up before people, so an id equal to a direction's name never reaches
    // Act.
    if (auto direction = directions.find(name); direction != directions.end())
        (this->*direction->second)(words);
    else if (_names["who"][name].IsObject())
        Act(name, words);
    else
        throw std::runtime_error(fmt::format("'@{}' is neither a direction nor anyone's name", name));
    // A handler has to take every word it understands: one left over makes the line a fault,
    // though its changes are already made.
    if (!words.IsEmpty())
        throw std::runtime_error(fmt::format("not understood: {}", fmt::join(words.Left(), " ")));
}

void Compiler::Background(Words& words) {
    constexpr int show = 1, hide = 2, fadeOut = 4;
    if (!_stage.picture.empty()) throw std::runtime_error("a picture is shown: first '@picture off'");
    // Without an effect word the background shows, which also ends an earlier hide or fade-out, as
    // isBare is set anew below.
    int effect = words.Take(backgroundWords).value_or(show);
    _backgroundOnce.emplace_back("effect", effect);
    auto pan = words.TakeBehind("pan", 3);
    auto scroll = words.TakeBehind("scroll", 2);
    if (auto color = words.TakeBehind("color", 1); !color.empty())
        _backgroundOnce.emplace_back("base_color", color[0]);
    if (!words.IsEmpty()) {
        _stage.background = words.TakeFirst("the picture");
        ExpectNameOfOrdinaryWidth(_stage.background);
        // View and scroll belong to the picture they were given for. Those on this same line are
        // set further down and survive.
        _stage.view.clear();
        _stage.scroll.clear();
    }
    _stage.isBare = effect == hide || effect == fadeOut;
    if (!scroll.empty()) _stage.scroll = scroll;
    if (pan.empty()) return;
    // With "pan left right 6" this message goes from left to right with a duration of 6. Later
    // ones begin at right with 0, because WriteBackground repeats the view and only this message
    // lays its own start and duration over it.
    _stage.view = pan[1];
    _backgroundOnce.emplace_back("init_position", pan[0]);
    _backgroundOnce.emplace_back("move_duration", ReadNumber(pan[2]));
}

// People fade as the picture comes, and come back when it goes: as they stood, or as they were told meanwhile.
void Compiler::Picture(Words& words) {
    constexpr int fadeIn = 3, fadeOut = 4;
    bool isOff = words.Take("off");
    if (isOff && _stage.picture.empty()) throw std::runtime_error("no picture is shown");
    // The default is the same for coming and going: after off the effect falls on the background,
    // which is written again.
    _backgroundOnce.emplace_back("effect", words.Take(backgroundWords).value_or(fadeIn));
    _stage.picture = isOff ? "" : words.TakeFirst("the picture");
    // WriteActors passes over everybody while this is set, so it has to fall now for them to fade
    // in with this message.
    if (isOff) _stage.isCovered = false;
    // When one picture follows another, these fade-outs are noted too, but WriteActors drops them
    // because everybody is covered already.
    for (auto& [place, actor] : _stage.actors)
        _actorsOnce[place].emplace_back("chara_effect", isOff ? fadeIn : fadeOut);
}

void Compiler::Music(Words& words) {
    constexpr int fadeIn = 2, fadeOut = 3;
    bool isOff = words.Take("off");
    _once.emplace_back("bgm_effect", words.Take(musicWords).value_or(isOff ? fadeOut : fadeIn));
    if (isOff) return;
    if (auto delay = words.TakeBehind("after", 1); !delay.empty())
        _once.emplace_back("bgm_delay", Whole(delay[0]));
    _once.emplace_back("bgm_sheet", "BUILDIN_BGM");
    _once.emplace_back("bgm_cd", Find("music", words.TakeFirst("the piece")));
    // Stays true after "@music off": FinishScene asks only whether a piece has ever been named.
    _hasMusic = true;
}

void Compiler::Sound(Words& words) {
    constexpr int play = 1, stop = 2, loop = 3;
    bool isOff = words.Take("off");
    _once.emplace_back("se_effect", isOff ? stop : words.Take("loop") ? loop : play);
    if (!isOff || !words.IsEmpty())
        _once.emplace_back("se_sound_cd", Find("sounds", words.TakeFirst("the sound")));
}

void Compiler::Cutin(Words& words) {
    constexpr int fadeIn = 3, fadeOut = 4;
    bool isOff = words.Take("off");
    int effect = words.Take(cutinWords).value_or(isOff ? fadeOut : fadeIn);
    // With off no name is needed: the one on the stage is taken away and written a last time,
    // together with the effect that ends it.
    std::string picture = isOff ? std::exchange(_stage.cutin, "") : words.TakeFirst("the picture");
    if (picture.empty()) throw std::runtime_error("no picture is cut in");
    if (!isOff) _stage.cutin = picture;
    _once.emplace_back("cut_in_file", picture + ".png");
    _once.emplace_back("cut_in_effect", effect);
}

void Compiler::Title(Words& words) {
    _once.emplace_back("frontispiece_title", words.TakeFirst("the title"));
    if (!words.IsEmpty()) _once.emplace_back("frontispiece_subtitle", words.TakeFirst("the line below"));
}

void Compiler::Shake(Words& words) {
    auto kind = words.Take(shakeWords);
    if (!kind) throw std::runtime_error("shake how? turn, pulse or grow");
    _once.emplace_back("shake", *kind);
}

void Compiler::Window(Words& words) {
    auto shake = words.TakeBehind("shake", 3);
    if (shake.empty()) throw std::runtime_error("a window can shake SECONDS WIDTH HEIGHT");
    _once.emplace_back("textwindow_shake_flg", 1);
    _once.emplace_back("textwindow_shake_sec", ReadNumber(shake[0]));
    _once.emplace_back("textwindow_shake_max_width", Whole(shake[1]));
    _once.emplace_back("textwindow_shake_max_height", Whole(shake[2]));
}

// "1 petals 0 100" starts something in slot 1, "1 off" ends it.
void Compiler::FillSlot(Words& words, const char* kind, const char* off,
                        std::initializer_list<const char*> axes) {
    // The slot goes first, or TakeNumber would read it as a position. "@effect 1 petals 0 100"
    // gives flip_1_effect_cd petals, x 0, y 100 and, as no third number follows, z 0.
    std::string slot = words.TakeFirst("the slot");
    if (slot != "1" && slot != "2" && slot != "3") throw std::runtime_error("slots are 1, 2 and 3");
    auto key = [&](std::string_view last) { return fmt::format("{}_{}_{}", kind, slot, last); };
    if (words.Take("off")) {
        _once.emplace_back(key("effect_cd"), off);
        return;
    }
    _once.emplace_back(key("effect_cd"), words.TakeFirst("the effect"));
    for (auto axis : axes)
        _once.emplace_back(key("position_") + axis, static_cast<int64_t>(words.TakeNumber().value_or(0)));
}

void Compiler::Wait(Words& words) {
    // A wait makes a message without text. With no speaker, a choice right below it is a fault if
    // somebody's face would show.
    _speaker.clear();
    if (auto seconds = words.TakeNumber()) _once.emplace_back("auto_play_duration", *seconds);
    FinishScene();
}

void Compiler::Act(const std::string& who, Words& words) {
    constexpr int center = 1, fadeIn = 3;
    auto old = PlaceOf(who);
    int place = words.Take(placeWords).value_or(old.value_or(center));
    // Lifted out of the old place first, so that nobody who is told his own place again finds it
    // taken by himself.
    Actor actor = old ? _stage.actors.extract(*old).mapped() : Actor{who};
    if (auto expression = TakeExpression(words)) actor.expression = *expression;
    if (words.Take("in-front")) actor.isInFront = true;
    if (auto [there, isFree] = _stage.actors.try_emplace(place, actor); !isFree)
        throw std::runtime_error(fmt::format("{} stands there already", there->second.who));

    Once& once = _actorsOnce[place];
    // Apply lets the last value of a key win, so the order of these steps is their rank: entrance
    // over fade-in, exit over entrance, slide over all.
    if (!old) once.emplace_back("chara_effect", fadeIn);
    if (auto entrance = words.Take(entranceWords)) once.emplace_back("chara_effect", *entrance);
    if (auto exit = words.Take(exitWords)) {
        once.emplace_back("chara_effect", *exit);
        // The next message still shows him here, with his exit. WriteActors removes him
        // afterwards, as 0 is no place.
        _moves[place] = 0;
    }
    if (auto slide = words.Take(slideWords)) {
        once.emplace_back("chara_effect", *slide);
        // Slides are numbered in the order of the places: slide-right is 18, and 18 - 16 + 1 = 3,
        // which is right. Both tables have to stay in step.
        _moves[place] = *slide - slideWords.at("slide-center") + center;
    }
    if (words.Take("stare")) once.emplace_back("face_blink_flg", 0);
    if (auto gesture = words.Take(gestureWords)) {
        once.emplace_back("shake_pattern", *gesture);
        once.emplace_back("shake_count", static_cast<int64_t>(words.TakeNumber().value_or(1)));
    }
}

// Tries the words in the order of the map, not of the line. A second known word stays behind for
// Direct to report.
std::string Compiler::TakeOneOf(Words& words, const std::map<std::string_view, const char*>& known) {
    for (auto& [word, value] : known)
        if (words.Take(word)) return value;
    throw std::runtime_error(
        fmt::format("one of these should stand here: {}", fmt::join(std::views::keys(known), ", ")));
}

std::optional<std::string> Compiler::TakeExpression(Words& words) const {
    for (auto& [word, expression] : _names["expressions"].Members())
        if (words.Take(word)) return expression.As<std::string>().GetOrElse("");
    return std::nullopt;
}

std::string Compiler::Find(const char* kind, const std::string& name) const {
    if (auto found = _names[kind].GetAsStringOption(name)) return *found;
    throw std::runtime_error(fmt::format("'{}' is not among the {}", name, kind));
}

bool Compiler::Knows(const char* list, std::string_view name) const {
    auto known = _names.GetAsArray<std::string>(list);
    return std::ranges::find(known, name) != known.end();
}

std::optional<int> Compiler::PlaceOf(const std::string& who) const {
    for (auto& [place, actor] : _stage.actors)
        if (actor.who == who) return place;
    return std::nullopt;
}

}  // namespace localgame::script
