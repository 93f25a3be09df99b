/*
 * Stores an introduction and a birthday, and moves a player between devices by an ID and a
 * password. Reserve hands out the ID and SavePassword needs it; on the other device Confirm shows
 * the nickname found and Move copies the player over. Confirm and Move each search through
 * AskedDevice, so Move does not rely on an earlier Confirm. ID and hash lie in a part of the
 * player, which ForgetPlayers also reads from the saved file to decide who stays.
 */
#include <chrono>
#include <optional>
#include <regex>

#include "engine/base/Files.h"
#include "foundations/Crypt.h"
#include "foundations/ParseNumber.h"
#include "localgame/Actions.h"
#include "localgame/Players.h"
#include "localgame/Server.h"
#include "localgame/Texts.h"

// What she says about herself, and taking her account to another device.
namespace localgame::account {
namespace {

JsonValue SaveIntroduction(Visit& visit) {
    std::string introduction = visit.asked.GetAsString("introduction");
    CheckText(introduction, {.most = 120}, visit.masters);
    visit.player.introduction = introduction;
    return Done();
}

JsonValue SaveBirthday(Visit& visit) {
    std::string birthday = visit.asked.GetAsString("birthday");
    // "1225" becomes month 12 and day 25. Another length or a text that is no number becomes 0,
    // and month 0 fails ok() below. February 29 passes, since month_day knows no year.
    int number = birthday.size() == 4 ? std::max(rosarium::ParseNumber(birthday).GetOrElse(0), 0) : 0;
    std::chrono::month_day date{std::chrono::month(number / 100), std::chrono::day(number % 100)};
    if (!date.ok() || !visit.player.birthday.empty())
        throw Refusal{"0213", "NotBirthdayFormat", "この誕生日は登録できません。"};
    visit.player.birthday = birthday;
    return Done();
}

struct TakeOver {
    static constexpr auto key = "takeover";

    std::string id;
    std::string password_hash;  // empty: none is registered

    // The ID is part of the hashed text, so changing it would make the stored hash useless.
    // Reserve leaves an ID alone once it is set.
    std::string HashOf(const std::string& password) const { return rosarium::Hash::MakeSHA1(id + password); }
    void List(FieldList& fields) { fields(NAMED(id, password_hash)); }
};

// Answers with flg 0 and a message instead of throwing a Refusal.
JsonValue Declined(const char* why) { return {{"flg", 0}, {"message", why}}; }
JsonValue NoSuchAccount() { return Declined("IDまたはパスワードが違います。"); }

JsonValue Reserve(Visit& visit) {
    TakeOver& hers = visit.player.Part<TakeOver>();
    if (hers.id.empty()) hers.id = NewCode(10);
    return {{"take_over_id", hers.id}, {"password_flg", ToJson(!hers.password_hash.empty())}};
}

JsonValue SavePassword(Visit& visit) {
    TakeOver& hers = visit.player.Part<TakeOver>();
    std::string password = visit.asked.GetAsString("password");
    // An empty ID means that Reserve has not run yet; without this test an empty take_over_id
    // would match it.
    if (hers.id.empty() || visit.asked.GetAsString("take_over_id") != hers.id) return NoSuchAccount();
    if (!std::regex_match(password, std::regex("[A-Za-z0-9]{4,8}")) ||
        password != visit.asked.GetAsString("password_confirm"))
        return Declined("このパスワードは使えません。");
    hers.password_hash = hers.HashOf(password);
    return {{"flg", 1}, {"message", ""}};
}

// The other device on which the account with the asked ID and password is played.
std::optional<std::string> AskedDevice(Visit& visit) {
    const std::string id = AsCode(Narrow(visit.asked.GetAsString("take_over_id"))),
                      password = Narrow(visit.asked.GetAsString("password"));
    for (const std::string& device : visit.accounts.Devices()) {
        TakeOver theirs = visit.accounts.Get(device).Part<TakeOver>();
        // Her own device is passed over, so an account cannot be moved onto itself.
        if (device != visit.uuid && theirs.id == id && theirs.password_hash == theirs.HashOf(password))
            return device;
    }
    return {};
}

JsonValue Confirm(Visit& visit) {
    auto device = AskedDevice(visit);
    if (!device) return NoSuchAccount();
    return {{"flg", 1}, {"nickname", visit.accounts.Get(*device).nickname}, {"message", ""}};
}

JsonValue Move(Visit& visit) {
    auto device = AskedDevice(visit);
    if (!device) return NoSuchAccount();
    // This replaces the whole player, the TakeOver part included. leftDevice has to name the
    // source, so that the account does not go on in both places.
    visit.player = visit.accounts.Get(*device);
    visit.leftDevice = *device;
    return {{"flg", 1}, {"message", ""}};
}

const UserActions accountActions{{"user/saveintroduction", SaveIntroduction},
                                 {"user/savebirthday", SaveBirthday},
                                 {"takeover/reserve", Reserve},
                                 {"takeover/save", SavePassword},
                                 {"takeover/confirm", Confirm},
                                 {"takeover/exec", Move}};

}  // namespace
}  // namespace localgame::account

// Keeps the entries of players with a registered password, unchanged, and drops the rest. A file
// that does not hold a JSON object is left as it is.
void localgame::ForgetPlayers(const std::filesystem::path& folder) {
    const std::filesystem::path file = folder / playersFile;
    const Json players = Json::Parse(engine::ReadFile(file).value_or(""));
    if (!players.IsObject()) return;
    JsonValue kept = JsonValue::Object();
    for (auto& [device, player] : players.Members())
        if (!FromJson<account::TakeOver>(player[account::TakeOver::key]).password_hash.empty())
            kept[device] = player;
    engine::WriteFileSafely(file, kept.Text());
}
