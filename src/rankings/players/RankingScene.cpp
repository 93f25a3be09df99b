/*
 * Shows two point rankings, avatar and minigame, each with a daily and a history list, on four
 * tabs, along with the player's own ranks. Both rankings come from the same action, so each has
 * its own routine that stores its reply in _rankings, and Build reads them from there. The own
 * ranks come separately from "friend/status", and a negative timestamp puts a tallying notice in
 * their place.
 */
#include <array>

#include "assets/packages/Packages.h"
#include "core/store/UserConfig.h"
#include "engine/layout/Layouts.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "players/Routes.h"
#include "rankings/ranked/RankedList.h"
#include "records/CardMst.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/views/Tabs.h"

namespace rosarium::rankings {
namespace {

struct RankingItemData {
    int64_t rank = 0, point = 0;
    std::string nickname, introduction, friend_search_code, partner_card_cd, sub_partner_card_cd;

    void Read(Fields& fields) {
        fields.Optional(NAMED(rank, point, nickname, introduction, friend_search_code));
        fields.Optional(NAMED(partner_card_cd, sub_partner_card_cd));
    }
};

// "ranking/list"
struct PointRanking {
    std::vector<RankingItemData> daily, history;
    int64_t last_timestamp = 0;  // below 0: it is being tallied

    void Read(Fields& fields) { fields.Optional(NAMED(daily, history, last_timestamp)); }
};

// Of "friend/status": a ranking that has no row here is one that she is not in.
struct OwnPlaces {
    struct Place {
        std::string category_type, period_type;
        int64_t rank = 0;

        void Read(Fields& fields) { fields.Optional(NAMED(category_type, period_type, rank)); }
    };

    std::vector<Place> ranking_data;

    // The key is the category and the period joined by a slash: "avatar/daily" finds the row with
    // category_type "avatar" and period_type "daily".
    std::string RankText(std::string_view key) const {
        auto place = FirstOption(ranking_data, [key](const Place& row) {
            return row.category_type + "/" + row.period_type == key;
        });
        // Without a row the rank passed is 0, but it is not shown, since the last argument then
        // selects the label for being outside the range.
        return GetRankingText("RANKING_NUMBER_FORMAT", place ? place->rank : 0, true, place.NonEmpty());
    }

    void Read(Fields& fields) { fields.Optional(NAMED(ranking_data)); }
};

class RankingSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        using Self = RankingSceneController;
        d.Has(MEMBERS(Self, _tabs, _viewControllerTab1, _viewControllerTab2, _viewControllerTab3,
                      _viewControllerTab4));
        d.Has(MEMBERS(Self, _charmDailyText, _charmLegendText, _friendshipDailyText, _friendshipLegendText));
        d.Has(MEMBERS(Self, _dateTimeText, _ownRanks, _tallying));
    }

  private:
    // The values are used twice, as the ranking_category that is sent and as the index in
    // _rankings: Avatar is 0 and Minigame is 1. A new order would change both, and a third value
    // would need a larger array.
    enum PointCategory { Avatar, Minigame };

    ScreenPlan Plan() override {
        // The status is asked for with the player's own search code, so the places in it are hers.
        return ScreenPlan()
            .Packages(PackageTextureCard)
            .Masters<CardMst>()
            .User("friend/status",
                  {{"friend_search_code", UserConfig::FriendSearchCode.Get()}, {"user_status_type", 0}})
            .Also([this] { return LoadRanking(Avatar); })
            .Also([this] { return LoadRanking(Minigame); })
            .Header("RANKING_TITLE", Back::None())
            .Footer();
    }

    // One action twice, so each has a request of its own.
    Routine<> LoadRanking(PointCategory category) {
        Replies replies = co_await Call(User("ranking/list", {{"ranking_category", int(category)}}));
        // Ends here when the call has failed, so that nothing is read from a reply that is not
        // there.
        if (!replies) co_await EndRoutine();
        _rankings[category] = replies.As<PointRanking>("ranking/list");
    }

    void Build(const Replies& replies) override {
        // Build relies on both LoadRanking routines having stored their replies. The first two
        // tabs belong to the avatar ranking and the last two to the minigame one.
        InitList(*_viewControllerTab1, _rankings[Avatar].daily, "RANKING_AVATAR_POINT");
        InitList(*_viewControllerTab2, _rankings[Avatar].history, "RANKING_AVATAR_POINT");
        InitList(*_viewControllerTab3, _rankings[Minigame].daily, "RANKING_MINIGAME_POINT");
        InitList(*_viewControllerTab4, _rankings[Minigame].history, "RANKING_MINIGAME_POINT");
        BindUserStatus(replies.As<OwnPlaces>("friend/status"));
        // The date and the tallying state of the screen are taken from the avatar ranking.
        ShowDate(_rankings[Avatar].last_timestamp);
        _tabs->SwitchTab(int(Given<ScreenPlace>().tab));
    }

    // Turns the server's rows into the common row type, with one caption for the whole list. The
    // fields not set here, such as charm and updatedAt, keep their defaults.
    void InitList(RankedList& list, const std::vector<RankingItemData>& rows, const char* caption) {
        std::vector<RankedPlayer> players;
        for (const RankingItemData& row : rows) {
            players.push_back({.rank = row.rank,
                               .friendSearchCode = row.friend_search_code,
                               .nickname = row.nickname,
                               .caption = Localize(caption),
                               .score = row.point,
                               .introduction = row.introduction,
                               .partnerCard = row.partner_card_cd,
                               .subPartnerCard = row.sub_partner_card_cd});
        }
        auto open = [this](const std::string& code) {
            // The active tab is read at the tap and not when the list is filled, so the way back
            // leads to the tab that was open then.
            OpenProfile(code, Back::To("RankingScene", ScreenPlace{.tab = _tabs->ActiveTabIndex()}).action);
        };
        // Without paging all rows stand on one page, even when there are more than MaxNumPerPage.
        list.Show(std::move(players), open, RankedList::Paging::None);
    }

    void BindUserStatus(const OwnPlaces& places) {
        _charmDailyText->SetText(places.RankText("avatar/daily"));
        _charmLegendText->SetText(places.RankText("avatar/total"));
        _friendshipDailyText->SetText(places.RankText("minigame/daily"));
        _friendshipLegendText->SetText(places.RankText("minigame/total"));
    }

    void ShowDate(int64_t timestamp) {
        bool isTallying = timestamp < 0;
        _tallying->SetActive(isTallying);
        _ownRanks->SetActive(!isTallying);
        // Leaves before the conversion, because a negative value is a mark and not a time. The
        // text is emptied so that no earlier date remains.
        if (isTallying) return _dateTimeText->SetText("");

        DateTime time = UnixTime::FromUnixTime(timestamp);
        // Hour and minute are padded to two digits, so five past nine reads 09:05.
        _dateTimeText->SetText(Localize("RANKING_DATE_TIME", time.month, time.day,
                                        UnixTime::GetShortenedDayOfWeek(timestamp),
                                        Format("{0:D2}:{1:D2}", time.hour, time.minute)));
    }

    Ref<Tabs> _tabs;
    Ref<RankedList> _viewControllerTab1, _viewControllerTab2, _viewControllerTab3, _viewControllerTab4;
    Ref<Label> _charmDailyText, _charmLegendText, _friendshipDailyText, _friendshipLegendText, _dateTimeText;
    Ref<Node> _ownRanks, _tallying;

    // Indexed by PointCategory.
    std::array<PointRanking, 2> _rankings;
};
REGISTER_COMPONENT(RankingSceneController);

}  // namespace
}  // namespace rosarium::rankings
