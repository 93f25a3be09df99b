/*
 * Answers envelopes of user and master actions and finds players' pictures. A user request is
 * first checked for a device that was left; then Transact loads the player, brings stamina and
 * tickets up to date, runs the work and saves. Within it, User takes each action from a given
 * answer, or else from a registered handler or a fixed answer, followed by additions and counting.
 * Saving comes last, so an exception on the way leaves the stored player as before.
 */
#include "localgame/Api.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.h"
#include "foundations/Crypt.h"
#include "localgame/Actions.h"
#include "localgame/Marks.h"
#include "localgame/Wardrobe.h"

namespace localgame {
namespace {

// A player whose tutorial_id is below this is reported as still in the tutorial.
constexpr int64_t firstRunOver = 9999;

// The answers to her last requests. One that got lost on its way is asked for again, and what was paid then
// must not be paid twice.
struct GivenAnswers {
    static constexpr auto key = "answers";
    static constexpr size_t most = 8;  // while she reads of a lost answer, the screen behind may go on asking

    struct Answer {
        std::string id;
        std::string text;
        void List(FieldList& fields) { fields(NAMED(id, text)); }
    };
    std::vector<Answer> last;

    // The pointer leads into `last` and holds only until Keep changes the list, so the caller
    // copies the text.
    const std::string* Find(const std::string& id) const {
        auto found = std::ranges::find(last, id, &Answer::id);
        return found == last.end() ? nullptr : &found->text;
    }
    void Keep(const std::string& id, const std::string& text) {
        // Without an id a repeated request could not be told from a new one.
        if (id.empty()) return;
        last.push_back({id, text});
        // The oldest answer is in front: the ninth to come in pushes out the first.
        if (last.size() > most) last.erase(last.begin());
    }
    void List(FieldList& fields) { fields(NAMED(last)); }
};

Refusal Unknown(const std::string& action) {
    return {"0101", "ParametersError", fmt::format("There is no action '{}'.", action)};
}

// Several masters are asked for one character's rows only.
JsonValue OfCharacter(const Json& rows, const std::string& character) {
    JsonValue::Array chosen;
    for (const Json& row : rows.Elements())
        if (row.GetAsString("chara_cd") == character) chosen.push_back(row);
    return chosen;
}

// Every player is the newcomer but for what her own files say.
Player BeginnerOf(const Data& people, const Options& options) {
    Json own = people.Find(options.player);
    if (!own.IsObject()) throw std::invalid_argument(fmt::format("there is no player '{}'", options.player));
    // Replaced, so that a list in her own file stands instead of the newcomer's and is not added
    // to it.
    Player player(Merge(people.Find("newcomer"), own, Lists::Replaced));
    player.dice.state = options.seed;
    return player;
}

}  // namespace

Api::Api(const std::filesystem::path& data, const Options& options, const Files& files, int64_t today)
    : _files(files),
      _data(data),
      _today(today),
      _masters(data / "masters", today),
      _answers(data / "answers", today),
      _stories(data / "stories", today),
      _people(data / "players", today),
      _others(FromJson<std::vector<Profile>>(_people.Find("others"))),
      _looks(data / "avatars"),
      _players(options.folder.empty() ? "" : options.folder / playersFile, BeginnerOf(_people, options)) {
    // With exactly one known device it is clear whom a Change before the first request means;
    // otherwise the id stays empty.
    if (auto devices = _players.Devices(); devices.size() == 1) _lastUuid = devices.front();
    for (const std::string& action : Registry::Get().claimedTwice)
        LOG_ERROR("two subjects answer {}", action);
}

void Api::BeginDay(int64_t today) {
    if (IsSameDay(today, _today)) return;
    _today = today;
    _masters = Data(_data / "masters", today);
    _answers = Data(_data / "answers", today);
    _people = Data(_data / "players", today);
    _others = FromJson<std::vector<Profile>>(_people.Find("others"));
    // The masters have just been made anew from the folder, without what Set had put in. Given
    // answers need no such step, as they are kept apart from the fixed ones.
    for (auto& [action, given] : _givenMasters.All()) _masters.Set(action, given);
}

void Api::Transact(const std::string& uuid, int64_t now, const std::function<void(Visit&)>& work) {
    // The work changes this object, and the store hears of it only through Save. When the work
    // throws, Save is skipped and all its changes to the player are dropped together.
    Player player = _players.Get(uuid);
    player.stamina.CatchUp(now);
    player.tickets.CatchUp(now);
    Visit visit{{}, player, _masters, _stories, _others, _looks, now, uuid, _players};
    work(visit);
    _players.Save(uuid, player, visit.leftDevice);
    if (!visit.leftDevice.empty()) _leftDevices.insert(visit.leftDevice);
}

// It may still show her game, and would go on as a beginner without a name. The refusal leads it to the title.
void Api::RefuseLeftDevice(const Envelope& envelope) {
    // A start of the game lifts the block, so this must come before the check; otherwise the
    // device could never begin anew.
    if (std::ranges::count(envelope.actions, "user/gamestart", &Asked::action) > 0)
        _leftDevices.erase(envelope.uuid);
    if (_leftDevices.contains(envelope.uuid))
        throw Refusal{"0802", "UserDataError", "She plays on another device now."};
}

std::string Api::AnswerUser(const Envelope& envelope, int64_t now) {
    RefuseLeftDevice(envelope);
    // Set after the check, so that a refused device does not become the one that Change works on.
    _lastUuid = envelope.uuid;
    std::string answer;
    Transact(envelope.uuid, now, [&](Visit& visit) {
        // A known id gets the stored text back and no action runs again, so nothing is paid or
        // counted twice.
        if (auto* given = visit.player.Part<GivenAnswers>().Find(envelope.id)) {
            answer = *given;
            return;
        }
        JsonValue::Array response;
        for (auto& [action, data] : envelope.actions) {
            // All actions of an envelope share one visit: each gets its own data, and sees what
            // the earlier ones have done to the player.
            visit.asked = data;
            response.push_back({{"action", action}, {"data", User(action, visit)}});
        }
        // Made after the actions, so that tutorial and stamina are reported as they have left
        // them.
        JsonValue header{{"status", "200"},
                         {"timestamp", now},
                         {"in_tutorial", visit.player.tutorial_id < firstRunOver ? 1 : 0},
                         {"stamina_max_schedule", visit.player.stamina.SecondsUntilFull(now)},
                         {"is_request_app_review", 0}};
        answer = Write(std::move(header), std::move(response));
        // Searches the whole text, whichever action has written it. The header's own
        // "stamina_max_schedule" does not match, as it goes on with an "m".
        bool namesStamina = answer.find("\"stamina_p") != answer.npos;  // "stamina_p" or "stamina_point"
        if (namesStamina) visit.player.told_stamina = visit.player.stamina.value;
        // Kept within the transaction, so that the answer is saved together with the effects it
        // reports. Saved apart, one could be lost without the other, and a repeated request would
        // run again.
        visit.player.Part<GivenAnswers>().Keep(envelope.id, answer);
    });
    return answer;
}

JsonValue Api::User(const std::string& action, Visit& visit) const {
    // An answer given by Set replaces everything: no handler, mark, addition or count follows.
    if (Json given = _givenAnswers.Find(action); !given.IsNull()) return given;
    const Registry& registry = Registry::Get();
    // An action that is nothing but a mark needs neither handler nor fixed answer: it gets the
    // empty object. Only one that is none of the three is unknown.
    bool isMark = NoteSeen(visit, action);
    JsonValue reply = Done();
    if (auto known = registry.userActions.find(action); known != registry.userActions.end())
        reply = known->second(visit);
    else if (Json fixed = _answers.Find(action); !fixed.IsNull())
        reply = fixed;
    else if (!isMark)
        throw Unknown(action);
    // These need the finished reply, since they write into it. Several for one action run in the
    // order of their registration.
    for (auto [addition, end] = registry.additions.equal_range(action); addition != end; ++addition)
        addition->second(visit, reply);
    // Reached only when nothing before has thrown, so a refused action is not counted.
    visit.Count(action);
    return reply;
}

std::string Api::AnswerMaster(const Envelope& envelope, int64_t now) {
    JsonValue::Array response;
    for (const Asked& asked : envelope.actions) {
        response.push_back({{"action", asked.action}, {"data", Master(asked)}});
        // Whatever she opens counts as read: the collection alone says so by itself.
        if (asked.action != "story/ticket") continue;
        // Master actions otherwise leave the player alone, so this one opens a transaction of its
        // own. An unknown ticket has already thrown in Master and is not marked.
        Transact(envelope.uuid, now, [&](Visit& visit) {
            visit.asked = asked.data;
            NoteSeen(visit, "story/readspecial");
        });
    }
    return Write({{"status", "200"}}, std::move(response));
}

JsonValue Api::Master(const Asked& asked) const {
    if (Json given = _givenMasters.Find(asked.action); !given.IsNull()) return given;
    if (asked.action == "manifest/resource") return _files.Manifest();
    if (asked.action == "story/ticket") {
        Json ticket = _stories.Find(asked.data.GetAsString("ticket_cd"));
        if (ticket.IsNull()) throw Refusal{"0607", "StoryTicketMstDataError", "There is no such ticket."};
        return ticket;
    }
    auto& coded = Registry::Get().masterActions;
    if (auto known = coded.find(asked.action); known != coded.end())
        return known->second(asked.data, _masters);
    Json master = _masters.Find(asked.action);
    if (master.IsNull()) throw Unknown(asked.action);
    // Only masters that come straight from the data are narrowed to a character; given ones and
    // those with code have returned above as they are.
    auto character = asked.data.GetAsStringOption("chara_cd");
    return character ? OfCharacter(master, *character) : JsonValue(master);
}

std::optional<Body> Api::PlayerPicture(const std::string& path) const {
    if (!path.starts_with("userdata/avatar/750/thumbnail/")) return {};
    // ".../AB12_s.png" gives "AB12_s": the small picture of the player with the code "AB12".
    std::string code = std::filesystem::path(path).stem();
    bool isSmall = code.ends_with("_s");
    if (isSmall) code.resize(code.size() - 2);
    auto drawn = [&](const std::vector<OwnedAvatar>& items) {
        return _files.Find(fmt::format("pictures/avatars/snapshots/{}{}.png", NearestSnapshot(_looks, items),
                                       isSmall ? "_s" : ""));
    };
    // These people have no saved pictures, so theirs is the snapshot nearest to what they wear.
    for (const auto* group : {&_others, &Crowd()}) {
        auto other = std::ranges::find(*group, code, &Profile::friend_search_code);
        if (other != group->end()) return drawn(AvatarsOf(*other, _looks, _masters));
    }
    for (const std::string& device : _players.Devices()) {
        Player player = _players.Get(device);
        if (player.friend_search_code != code) continue;
        const Wardrobe& wardrobe = player.Part<Wardrobe>();
        const std::string& saved = isSmall ? wardrobe.thumbnail_image_s : wardrobe.thumbnail_image;
        if (saved.empty()) return drawn(player.avatars);
        // A saved text that cannot be decoded gives an empty body, not the "nothing there" of an
        // unknown code.
        return Body(rosarium::Crypt::FromBase64(saved).GetOrElse(""));
    }
    return {};
}

std::string Api::Write(JsonValue header, JsonValue::Array response) const {
    // Both hashes stand in every header, so a master changed by Set shows in the very next reply.
    header["master_hash"] = _masters.Hash();
    header["resource_hash"] = _files.Hash();
    return JsonValue{{"header", std::move(header)}, {"response", std::move(response)}}.Text();
}

void Api::Set(Endpoint endpoint, std::string_view action, const std::string& json) {
    // Dates are counted once, from the day of this call. BeginDay later puts back the finished
    // value, without moving its dates.
    Json value = Json::Parse(WithDates(json, _today));
    if (value.IsNull()) throw std::invalid_argument("not JSON");
    // An endpoint that is neither User nor Master passes both conditions and sets the answer on
    // both sides.
    if (endpoint != Endpoint::Master) _givenAnswers.Set(action, value);
    if (endpoint == Endpoint::User) return;
    _givenMasters.Set(action, value);
    _masters.Set(action, value);  // the actions go by what the client is told
}

}  // namespace localgame
