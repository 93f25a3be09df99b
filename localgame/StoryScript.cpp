/*
 * Reads a script message by message and writes the ticket. Compile joins lines into messages and
 * Read sends each to the method for its first characters. Say and Wait end in FinishScene, which
 * lays the values for one message over the stage and stores a scene. Places keep the stage of
 * whoever comes first, so that every way in can be compared with it. Ways are kept by name until
 * WriteTicket, because a place may stand below the lines that lead to it.
 */
#include "localgame/StoryScript.h"

#include <fmt/format.h>

#include <stdexcept>

#include "localgame/StoryCompiler.h"

// Messages, and the ways between them.
namespace localgame::script {
namespace {

// Takes wide spaces, three bytes each, from the front only; at the end it takes plain spaces and
// the '\r' of Windows line ends. The result still points into the given text, on which Compile
// relies.
std::string_view Trim(std::string_view text) {
    constexpr std::string_view wide = "\u3000";
    while (text.starts_with(' ') || text.starts_with(wide))
        text.remove_prefix(text.front() == ' ' ? 1 : wide.size());
    while (text.ends_with(' ') || text.ends_with('\r')) text.remove_suffix(1);
    return text;
}

}  // namespace

CompiledStory Compiler::Compile(std::string_view script) {
    std::string message;
    auto read = [&] {
        if (!message.empty()) Read(message);
        message.clear();
    };
    for (int number = 1; !script.empty(); ++number) {
        size_t length = std::min(script.find('\n'), script.size());
        std::string_view line = script.substr(0, length);
        script.remove_prefix(std::min(length + 1, script.size()));
        std::string_view text = Trim(line);
        if (text.starts_with("//")) continue;
        // Trim has moved the start only if the line was indented. An empty line ends the message,
        // so an indented one below it begins anew; a comment line in between does not end it.
        if (!message.empty() && text.data() != line.data() && !text.empty()) {
            message.append("\\n").append(text);  // an indented line goes on with the message above
            continue;
        }
        read();
        // Set after read(), whose faults belong to the message before. A message of several lines
        // is reported at its first.
        _line = number;
        message = text;
    }
    read();
    // A story that simply stops gets its end here; otherwise the last scene would name the code of
    // a scene after it.
    if (_isReached && !_scenes.empty()) _scenes.back().next = "end";
    // Comes before the faults are handed over, because SceneAt may still add some.
    JsonValue ticket = WriteTicket();
    return {std::move(ticket), std::move(_faults)};
}

void Compiler::Read(std::string_view line) {
    try {
        if (line.starts_with('@'))
            Direct(Words(line.substr(1)));
        else if (line.starts_with("= "))
            OpenPlace(std::string(Trim(line.substr(2))));
        else if (line.starts_with("-> "))
            Leave(std::string(Trim(line.substr(3))));
        else if (line.starts_with("? "))
            Offer(line.substr(2));
        else
            Say(line);
    } catch (const std::runtime_error& error) {
        // Reading goes on, so one run reports the faults of many lines. What a line changed before
        // it threw stays changed.
        _faults.push_back(fmt::format("{}: {}", _line, error.what()));
    }
}

// "ソレイ「…」" or "ソレイ(smile joy)「…」" is spoken, everything else is told.
void Compiler::Say(std::string_view line) {
    _speaker.clear();
    size_t quote = line.find("「");
    // A quote at the very start has no name before it and is told, with an empty _speaker.
    if (quote != line.npos && quote > 0 && line.ends_with("」")) {
        std::string_view head = line.substr(0, quote);
        size_t bracket = std::min(head.find('('), head.size());
        Speak(head.substr(0, bracket), head.substr(bracket));
        // Only name and manner are cut off; the quotation marks stay in the text.
        line.remove_prefix(quote);
    }
    _once.emplace_back("story_text", line);
    FinishScene();
}

void Compiler::Speak(std::string_view name, std::string_view manner) {
    _once.emplace_back("name_window_text", name);
    _speaker = name;
    std::string who;
    for (auto& [id, person] : _names["who"].Members())
        if (person.GetAsString("name") == name) who = id;
    // Those listed under others may speak without an id, but an expression or a voice needs one
    // and throws.
    if (who.empty() && !Knows("others", name))
        throw std::runtime_error(fmt::format("nobody is called '{}'", name));
    if (manner.empty()) return;

    Words words(manner.substr(1, manner.size() - 2));
    if (auto expression = TakeExpression(words)) {
        auto place = PlaceOf(who);
        if (!place) throw std::runtime_error(fmt::format("{} is not on the stage", name));
        // The expression stays on the stage for later messages, while the voice below goes into
        // _once.
        _stage.actors[*place].expression = *expression;
    }
    if (words.IsEmpty()) return;
    // "(smile joy)" has lost smile to TakeExpression, so joy must be the one word left and a known
    // voice. For the id anna, voice_cd becomes anna_joy.
    std::string mood = words.TakeFirst("the voice");
    if (who.empty() || !Knows("voices", mood) || !words.IsEmpty())
        throw std::runtime_error(fmt::format("{} cannot say it '{}'", name, manner));
    _once.emplace_back("voice_sheet", _names["who"][who].GetAsString("voice_sheet"));
    _once.emplace_back("voice_cd", who + "_" + mood);
}

void Compiler::FinishScene() {
    if (!_isReached) throw std::runtime_error("nobody comes here: a place (= name) should begin it");
    if (_stage.background.empty()) throw std::runtime_error("the first message needs a background");
    if (!_hasMusic) throw std::runtime_error("the first message needs music");

    // The first scene gets the number 001. Its next_scene_cd stays empty until WriteTicket knows
    // all places.
    JsonValue scene{
        {"scene_cd", SceneCode(_scenes.size())}, {"next_scene_cd", ""}, {"background", WriteBackground()}};
    scene["characters"] = WriteActors();
    // A picture has its own light.
    if (_stage.picture.empty()) {
        if (!_stage.filter.empty()) scene["filter"] = _stage.filter;
        if (!_stage.color.empty()) scene["change_color"] = _stage.color;
    }
    if (!_stage.cutin.empty()) Apply({{"cut_in_file", _stage.cutin + ".png"}, {"cut_in_effect", 1}}, scene);
    // Comes last, so that values for this message win: a new cut-in keeps its own effect instead
    // of the 1 above. The exchange leaves nothing for the next message.
    Apply(std::exchange(_once, {}), scene);
    _scenes.push_back({_line, std::move(scene)});
}

JsonValue Compiler::WriteBackground() {
    JsonValue background;
    if (!_stage.picture.empty()) {
        Apply({{"img_hash", "picture_" + _stage.picture + ".jpg"}, {"effect", 0}}, background);
    } else {
        Apply({{"img_hash", _stage.background + ".jpg"}, {"effect", _stage.isBare ? 2 : 0}}, background);
        if (!_stage.view.empty())
            Apply({{"init_position", _stage.view}, {"move_direction", _stage.view}, {"move_duration", 0.0}},
                  background);
        if (!_stage.scroll.empty())
            Apply({{"scroll_x", ReadNumber(_stage.scroll[0])}, {"scroll_y", ReadNumber(_stage.scroll[1])}},
                  background);
    }
    Apply(std::exchange(_backgroundOnce, {}), background);
    return background;
}

JsonValue Compiler::WriteActors() {
    JsonValue::Array characters;
    _face.clear();
    bool isOneInFront = std::ranges::any_of(_stage.actors, [](auto& a) { return a.second.isInFront; });
    for (auto& [place, actor] : _stage.actors) {
        if (_stage.isCovered) break;
        Json person = _names["who"][actor.who];
        // The face is that of the first one written, by place number: center before left before
        // right.
        if (_face.empty()) _face = person.GetAsString("name");
        std::string drawing = person.GetAsString(_dress);
        if (drawing.empty()) throw std::runtime_error(fmt::format("{} has no dress '{}'", actor.who, _dress));
        JsonValue character{{"position_type", place},
                            {"chara_cd", person.GetAsString("code")},
                            {"main_chara_img", drawing},
                            {"changed_face_img", fmt::format("{}_{}.png", drawing, actor.expression)},
                            {"z_order", isOneInFront && !actor.isInFront ? 1 : 0}};  // the others step back
        Apply(_actorsOnce[place], character);
        characters.push_back(std::move(character));
    }
    _actorsOnce.clear();
    // The message that brings a picture still writes the people, with their fade-out; from the
    // next one on they are left out.
    _stage.isCovered = !_stage.picture.empty();
    // Moves wait until everybody is written: whoever slides from left to right has place 2 in this
    // message and 3 in the next.
    for (auto [from, to] : std::exchange(_moves, {})) {
        auto actor = _stage.actors.extract(from);
        if (to) _stage.actors[to] = actor.mapped();
    }
    return characters;
}

void Compiler::OpenPlace(const std::string& name) {
    if (!_once.empty() || !_actorsOnce.empty() || !_backgroundOnce.empty())
        throw std::runtime_error("directions belong to the message below them: put them behind the place");
    Place& place = _places[name];
    if (place.scene) throw std::runtime_error(fmt::format("there are two places '{}'", name));
    if (_isReached) ArriveAt(name);
    // At least one way has to stand above the place, since its stage comes from there. Ways from
    // below are compared with that stage.
    if (!place.stage) throw std::runtime_error(fmt::format("no way leads to '{}'", name));
    _stage = *place.stage;
    // The index of the message still to come. If none follows, SceneAt finds the index out of
    // range and reports it.
    place.scene = _scenes.size();
    _isReached = true;
}

void Compiler::ArriveAt(const std::string& name) {
    Place& place = _places[name];
    if (place.line == 0) place.line = _line;
    if (!place.stage) place.stage = _stage;
    // Without this check, somebody standing at the left on one way and missing on the other would
    // appear or vanish in a jump. At the end nothing follows, so stages may differ.
    if (name != end && place.stage->Look() != _stage.Look())
        throw std::runtime_error(fmt::format("whoever comes to '{}' from here sees{}, from elsewhere{}", name,
                                             _stage.Look(), place.stage->Look()));
}

void Compiler::Leave(const std::string& name) {
    if (!_isReached || _scenes.empty()) throw std::runtime_error("nobody comes here");
    _scenes.back().next = name;
    ArriveAt(name);
    _isReached = false;
}

// "? What the player may answer -> where that leads"
void Compiler::Offer(std::string_view line) {
    size_t arrow = line.find("->");
    if (arrow == line.npos || _scenes.empty())
        throw std::runtime_error("an answer stands below a message: ? TEXT -> PLACE");
    std::string place(Trim(line.substr(arrow + 2)));
    _scenes.back().answers.push_back({std::string(Trim(line.substr(0, arrow))), place});
    ArriveAt(place);
    // The next message needs a place above it, but further answers do not ask for _isReached and
    // join the same scene.
    _isReached = false;
    // Checked at the first answer only, so that a choice with three answers gives one fault and
    // not three.
    if (_scenes.back().answers.size() == 1 && !_face.empty() && _speaker != _face)
        throw std::runtime_error(
            fmt::format("the choice shows {} beside the line above: let him say it", _face));
}

std::string Compiler::SceneAt(const std::string& name) {
    const Place& place = _places[name];
    if (name == end) return "";
    if (place.scene && *place.scene < _scenes.size()) return SceneCode(*place.scene);
    _faults.push_back(fmt::format("{}: there is no message at '{}'", place.line, name));
    return "";
}

JsonValue Compiler::WriteTicket() {
    int number = 0;  // unique in the ticket: a stored answer is found again by it
    JsonValue::Array scenes;
    for (size_t i = 0; i < _scenes.size(); ++i) {
        auto& [line, body, next, answers] = _scenes[i];
        // An empty next means the scene below: index 0 leads to number 002.
        body["next_scene_cd"] = next.empty() ? SceneCode(i + 1) : SceneAt(next);
        JsonValue::Array options;
        for (auto& [text, place] : answers)
            options.push_back(
                {{"answer_no", ++number}, {"answer_word", text}, {"next_scene_cd", SceneAt(place)}});
        if (!options.empty()) Apply({{"selection_view_flg", 1}, {"answers", options}}, body);
        scenes.push_back(std::move(body));
    }
    return {{"ticket_cd", _code},
            {"story_chapter_cd", _chapter},
            {"next_ticket_cd", _next},
            {"mission_flg", _hasMission ? 1 : 0},
            {"scenes", std::move(scenes)}};
}

}  // namespace localgame::script

namespace localgame {

CompiledStory CompileStory(const std::string& ticketCode, std::string_view script,
                           const rosarium::Json& names) {
    return script::Compiler(ticketCode, names).Compile(script);
}

}  // namespace localgame
