// What the home screen asks for: login stamps, what meets her at the door, and news.
#include "localgame/Actions.h"
#include "localgame/Calendar.h"

namespace localgame {
namespace {

// How far she has got on one sheet. The count runs on past the last panel of a looping sheet
// instead of starting again, and a last_at of 0 stands for no stamp yet.
struct StampedSheet {
    int64_t count = 0;
    int64_t last_at = 0;

    void List(FieldList& fields) { fields(NAMED(count, last_at)); }
};

struct Homecomings {
    static constexpr auto key = "homecomings";

    std::map<std::string, StampedSheet> stamps;
    int64_t birthday_year = 0;  // of her last present
    // The full weeks already thanked for, so that ShowHome can tell a newly filled sheet from an
    // old one.
    int64_t thanked_weeks = 0;

    void List(FieldList& fields) { fields(NAMED(stamps, birthday_year, thanked_weeks)); }
};

// --- login stamps ---

StampedSheet& StampsOn(Visit& visit, const Json& sheet) {
    // The first look at a sheet creates its empty entry, so callers can read from and write to the
    // reference without asking whether she has begun it.
    return visit.player.Part<Homecomings>().stamps[sheet.GetAsString("cd")];
}

bool TakesStamp(Visit& visit, const Json& sheet) {
    const StampedSheet& stamped = StampsOn(visit, sheet);
    // A looping sheet has room at any count, another one until its panels run out: with 7 panels,
    // counts 0 to 6 take a stamp and 7 does not.
    bool hasRoom = sheet.GetAsInt("loop_flg", 0) == 1 || stamped.count < int64_t(sheet["panels"].Size());
    return hasRoom && !IsSameDay(stamped.last_at, visit.now);
}

JsonValue ListStampSheets(Visit& visit) {
    JsonValue sheets = JsonValue::Array();
    for (const Json& sheet : visit.masters.Find("login_stamps").Elements()) {
        // The flag comes from the same test that PressStamp makes, so the screen offers a stamp
        // just when a press would be taken.
        sheets.Add(With(JsonValue(sheet), {{"login_count", StampsOn(visit, sheet).count},
                                           {"is_enable_login", TakesStamp(visit, sheet) ? 1 : 0}}));
    }
    return {{"loginstamp_mst_list", sheets}};
}

// A second one on the same day changes nothing.
JsonValue PressStamp(Visit& visit) {
    constexpr int daysInTheBox = 30;
    Json sheet = visit.masters.Row("login_stamps", "cd", visit.asked.GetAsString("loginstamp_cd"));
    Json panels = sheet["panels"];
    // Must come before the modulo below, which would divide by zero on a sheet without panels.
    if (panels.Size() == 0) throw Refusal{"0101", "ParametersError", "There is no such sheet."};
    // A full sheet that does not loop ends here too, with the same answer as a stamp that was
    // taken.
    if (!TakesStamp(visit, sheet)) return Done();

    StampedSheet& stamped = StampsOn(visit, sheet);
    // The count before this stamp is the index of its panel: the first stamp finds 0 and gets
    // panel 0, and on a looping sheet of 7 the eighth finds 7 and gets panel 0 again. The count
    // may therefore go up only afterwards.
    visit.SendToBox(panels[size_t(stamped.count) % panels.Size()].GetAsString("present_item_cd"),
                    daysInTheBox);
    stamped = {stamped.count + 1, visit.now};
    return Done();
}

// A leap day's birthday is kept on the eve of March, which every year has.
bool IsBirthday(const std::string& birthday, int64_t now) {
    // Asks whether tomorrow is the first of March. That holds on 28 February in a common year and
    // on the 29th in a leap year, so she has one such day in each.
    if (birthday == "0229") return DayNumber(Midnight(now, 1)) % 10000 == 301;
    // Cuts the year off the day number: 20240315 leaves "0315", which is the form that the
    // birthday is kept in.
    return std::to_string(DayNumber(now)).substr(4) == birthday;
}

JsonValue GiveBirthdayPresent(Visit& visit) {
    int64_t year = DayNumber(visit.now) / 10000;
    // The year is exchanged only once the day has matched, or a visit before her birthday would
    // use up that year's present. With 2023 stored, the first visit on the day in 2024 gets 2023
    // back and sends the gems; the next gets 2024 back and sends nothing.
    if (IsBirthday(visit.player.birthday, visit.now) &&
        std::exchange(visit.player.Part<Homecomings>().birthday_year, year) != year)
        visit.SendToBox("birthday_gems");
    return Done();
}

// --- at the door ---

constexpr int64_t daysOfAWeek = 7;

// Both the weekly bonus and the entry flash go by the stamps on this one sheet.
int64_t StampedDays(Visit& visit) { return visit.player.Part<Homecomings>().stamps["weekly"].count; }

// Each full sheet of stamps brings a bonus of its own.
JsonValue ShowHome(Visit& visit) {
    JsonValue bonuses = JsonValue::Array();
    int64_t weeks = StampedDays(visit) / daysOfAWeek;
    // The new number of weeks is stored whether or not a bonus follows. With 14 stamps and one
    // week thanked, 1 < 2 brings the bonus, and the next visit finds 2 < 2 and brings none.
    // Several weeks filled since her last visit bring a single bonus.
    if (std::exchange(visit.player.Part<Homecomings>().thanked_weeks, weeks) < weeks) {
        std::string thanks = visit.SendToBox("castle_dew");
        bonuses.Add(BonusRow(Reward::Present(thanks), "七日間、会いにきてくれたお礼です。", visit.masters,
                             "ログインスタンプ特典"));
    }
    return {{"range_login_bonus_list", bonuses}};
}

// Once, on the eve of a full sheet: a glimpse of the stories that are on sale.
JsonValue OfferEntryFlash(Visit& visit) {
    constexpr auto code = "four_tales";
    // True at 6, 13 or 20 stamps, when one more fills the sheet.
    bool isEve = StampedDays(visit) % daysOfAWeek == daysOfAWeek - 1;
    // The mark is read here and not set, so the flash is offered again on that eve until it counts
    // as seen. Otherwise the code is answered as empty.
    if (!isEve || visit.player.HasSeen("entryflash/read", code)) return {{"entryflash_cd", ""}};
    return {{"entryflash_cd", code},
            {"story_ticket_cd", "special_digest"},
            {"scene", {{"name", "scenariosale"}, {"params", {{"code", code}}}}}};
}

// --- news ---

JsonValue ListNews(Visit& visit) {
    std::string category = visit.asked.GetAsString("category");
    JsonValue posts = JsonValue::Array();
    int64_t unread = 0;
    for (const Json& post : visit.masters.Find("news").Elements()) {
        // Without a category all posts are listed. Skipped posts do not reach the count below, so
        // the unread number covers just the posts in this answer.
        if (!category.empty() && post.GetAsString("category") != category) continue;
        bool isRead = visit.player.HasSeen("news/read", post["id"].Text());
        posts.Add(With(JsonValue(post), {{"readed", isRead ? 1 : 0}}));
        unread += isRead ? 0 : 1;
    }
    return {{"data", {{"meta", {{"unread_number", unread}}}, {"posts", posts}}}};
}

// Those without a date came on her first day.
JsonValue ListPersonalNotices(Visit& visit) {
    JsonValue posts = JsonValue::Array();
    for (const Json& post : visit.masters.Find("personal_notices").Elements()) {
        // The day her account was made serves as the default for a notice without its own date.
        posts.Add(
            With(JsonValue(post), {{"started_at", post.GetAsLong("started_at", visit.player.created_at)}}));
    }
    return {{"posts", posts}};
}

const UserActions homeActions{{"loginstamp/get", ListStampSheets},      {"loginstamp/save", PressStamp},
                              {"birthday/bonus", GiveBirthdayPresent},  {"user/mypage", ShowHome},
                              {"entryflash/get", OfferEntryFlash},      {"news/list", ListNews},
                              {"privatenews/list", ListPersonalNotices}};

// Works on the finished reply of the banner list. After her first day the reply stays as it was.
const Addition otherGames{"banner/list", [](Visit& visit, JsonValue& reply) {
                              if (visit.IsFirstDay()) reply["banner_list"]["enable_plimmet_flg"] = 0;
                          }};

}  // namespace
}  // namespace localgame
