/*
 * Holds one table for each row type, together with the hash of the server's masters at its
 * reading. A load picks the tables whose hash differs from the one in UserConfig, reads what the
 * device has, asks the server for the rest, and goes round once more for what is still outdated.
 * Workers build the tables; the routine that waits for them puts them in place. The map of held
 * tables lives in Game, where the lookups of Masters find it by row type.
 */
#include "core/net/Masters.h"

#include <algorithm>
#include <map>

#include "core/net/ResponseCacheManager.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

using WantedMasters = std::vector<MasterSet::Member>;

struct HeldMaster {
    MasterSet::AnyTable table;
    std::string hash;  // of the server's masters when it was read
};
using HeldMasters = std::map<std::type_index, HeldMaster>;

// Keeps a table that has been replaced until the scene ends, whose screen may still show its rows.
class FormerMaster : public Component {
  public:
    MasterSet::AnyTable table;
};
REGISTER_COMPONENT(FormerMaster);

bool IsHeld(std::type_index row, const std::string& hash) {
    auto held = GetOption(Game::Current().Keep<HeldMasters>(), row);
    return held && held->hash == hash;
}

void Replace(std::type_index row, HeldMaster master) {
    Game& game = Game::Current();
    // At the first load `former` has no table, and nothing needs to be kept for the scene.
    HeldMaster former = std::exchange(game.Keep<HeldMasters>()[row], std::move(master));
    if (former.table) game.SceneRoot().AddChild("FormerMaster").Add<FormerMaster>().table = former.table;
}

WantedMasters Outdated(const MasterSet& masters) {
    std::string hash = UserConfig::MasterAPIHash.Get();
    WantedMasters outdated = masters.Members();
    std::erase_if(outdated, [&](const MasterSet::Member& master) { return IsHeld(master.row, hash); });
    return outdated;
}

// Makes tables beside the game. `sourceOf` gives for an action what fetches its data there; a master without
// data stays as it is.
template <class SourceOf>
Routine<> ReadTables(WantedMasters masters, std::string hash, SourceOf sourceOf) {
    std::vector<Work<MasterSet::AnyTable>> works;
    for (const MasterSet::Member& master : masters) {
        // The job holds copies of all it uses, as it runs on a worker. Without data it gives a
        // null table, which the loop below passes over.
        auto work = [read = master.read, source = sourceOf(master.action)] {
            return source().Map(read).GetOrElse(nullptr);
        };
        works.push_back(Game::Current().Keep<Platform>().workers->Run(std::move(work), {}, Priority::High));
    }
    co_await Until([&] { return std::ranges::all_of(works, &Work<MasterSet::AnyTable>::IsDone); });
    for (size_t i = 0; i < masters.size(); ++i) {
        MasterSet::AnyTable table = works[i].Take();
        // Asks again, since another load may have put the same master in place during the wait;
        // replacing it would move its rows for nothing.
        if (table && !IsHeld(masters[i].row, hash)) Replace(masters[i].row, {std::move(table), hash});
    }
}

Routine<> ReadFromDevice(WantedMasters masters) {
    // Spares the workers jobs that would find nothing; these masters stay outdated and go to the
    // server.
    std::erase_if(masters, [](const auto& master) { return !ResponseCacheManager::Knows(master.action); });
    return ReadTables(std::move(masters), UserConfig::MasterAPIHash.Get(), &ResponseCacheManager::Reader);
}

bool Asks(const Actions& actions, std::string_view action) {
    return std::ranges::count(actions.request.RequestParams, action, &RequestParam::ActionName) > 0;
}

// `others` and `user` travel beside the masters.
Routine<Replies> ReadFromServer(WantedMasters masters, Actions user, Actions others,
                                StatusHandlers handlers) {
    // Two replies to one action could not be told apart: such a master waits for the next round.
    std::erase_if(masters, [&](const auto& master) { return Asks(others, master.action); });
    Master request;
    for (const MasterSet::Member& master : masters) {
        // Two row types may read the same action. It is then asked once, and both tables are made
        // from the one reply.
        if (!Asks(request, master.action)) request.And(master.action);
    }
    Replies replies = co_await Call(user, others, request, OnStatus(std::move(handlers)));
    if (!replies || masters.empty()) co_return replies;

    // Refers to `replies`, which stays in this routine's frame until ReadTables() has ended. The
    // inner function holds its own Json for the worker.
    auto sourceOf = [&](const char* action) {
        return [data = replies.OfMaster()[action]] { return Option<Json>(data); };
    };
    co_await ReadTables(std::move(masters), UserConfig::MasterAPIHash.Get(), sourceOf);
    co_return replies;
}

}  // namespace

MasterSet& MasterSet::Add(const MasterSet& others) {
    for (const Member& member : others._members) Add(member);
    return *this;
}

void MasterSet::Add(const Member& member) {
    // The row type decides, not the action, so two types over one action are both members.
    if (std::ranges::count(_members, member.row, &Member::row) == 0) _members.push_back(member);
}

Routine<Replies> Masters::Load(MasterSet masters, StatusHandlers handlers) {
    return LoadBeside(std::move(masters), {}, {}, std::move(handlers));
}

Routine<Replies> Masters::LoadBeside(MasterSet masters, Actions user, Actions master,
                                     StatusHandlers handlers) {
    co_await ReadFromDevice(Outdated(masters));
    Replies replies;
    WantedMasters wanted = Outdated(masters);
    // Goes to the server even with no master wanted if the caller brought actions of its own.
    if (!wanted.empty() || !user.request.RequestParams.empty() || !master.request.RequestParams.empty())
        replies = co_await ReadFromServer(std::move(wanted), std::move(user), std::move(master), handlers);
    // The replies may have told that those which seemed up to date are not.
    wanted = Outdated(masters);
    // Still wanted are also masters left out of the first round because `master` asked for their
    // action: the second round has no such actions beside it.
    if (!replies || wanted.empty()) co_return replies;
    Replies again = co_await ReadFromServer(std::move(wanted), {}, {}, std::move(handlers));
    // The first replies hold the answers to the caller's own actions, so they are returned unless
    // the second round failed.
    co_return again ? replies : again;
}

void Masters::Outdate() {
    // Drops the hash and leaves the table, so pointers from Held() stay good.
    for (auto& [row, held] : Game::Current().Keep<HeldMasters>()) held.hash.clear();
}

const void* Masters::Held(std::type_index row) {
    // The pointer owns nothing: the map keeps the table alive, and after a replacement the scene's
    // FormerMaster does. TableOf() may cast it because each table is stored under the type of its
    // rows.
    auto held = GetOption(Game::Current().Keep<HeldMasters>(), row);
    return held ? held->table.get() : nullptr;
}

void Masters::Hold(std::type_index row, MasterSet::AnyTable table) {
    Replace(row, {std::move(table), UserConfig::MasterAPIHash.Get()});
}

}  // namespace rosarium
