#pragma once

#include <string>
#include <vector>

#include "core/net/Call.h"
#include "records/Mission.h"
#include "rewards/CommonBonusGetModal.h"
#include "story/catalogue/BonusItem.h"
#include "story/catalogue/chapters/StoryChapter.h"

namespace rosarium {

inline constexpr const char* CompleteTicketAction = "story/completeticket";

// Mind the crossing: B is route a, A is route b.
struct LovePoint {
    static constexpr int MaximumGain = 4;

    int B = 0, GainB = 0;
    int A = 0, GainA = 0;

    bool IsGained() const { return GainB != 0 || GainA != 0; }
    bool IsGainedMaximumlly() const { return GainA >= MaximumGain && GainB >= MaximumGain; }
};

// What a ticket that was read to its end has brought, and what it leads to. A text that is empty stands for
// nothing of that kind.
struct CompleteTicketResult {
    // --- a mission that is cleared behind the ticket rewrites these ---
    std::string NextChapterCode;
    std::string NextTicketCode;
    int TicketOrderNo = 0;
    int LastTicketOrderNo = 0;
    std::string MissionCompleteMessage;
    std::vector<std::string> Missions;  // those that are pending now
    Option<MissionType> CompletedMissionType;
    std::vector<std::string> MissionCompleteRewards;  // presents

    int ChapterOrderNo = 0;
    std::string TicketTitle;
    std::string NextPreview;
    Cost::Qt Ticket;                     // what the next one costs
    std::string SpecialStoryTicketCode;  // the secret story
    std::string PovStoryTicketCode;
    std::string StillCode;
    std::string LetterCode;
    std::string RouteAppealName;
    std::string AdToken;
    rosarium::LovePoint LovePoint;
    int LovePointA = 0, LovePointB = 0;  // of the player's status, and not crossed
    int RequiredLovePointForRouteA = 0, RequiredLovePointForRouteB = 0;
    Option<BonusItem> RouteClearBonusPresentItem;
    std::vector<BonusItem> BothRouteClearBonusPresentItem;
    std::vector<BonusItem> TicketClearBonusPresentItem;
    std::vector<BonusItem> BothEndBonuses;
    std::vector<BonusItem> InitItemCodes;
    std::vector<CommonBonusInfo> CountCompleteBonuses;

    bool IsStoryEnded() const { return RouteClearBonusPresentItem.NonEmpty(); }
    bool IsChapterEnd() const { return !IsStoryEnded() && TicketOrderNo == LastTicketOrderNo; }
    void RemoveMission(const std::string& missionCode) { std::erase(Missions, missionCode); }

    static CompleteTicketResult Create(const Json& data);
    // Out of the replies to CompleteTicket; none when they hold none.
    static Option<CompleteTicketResult> Of(const Replies& replies);

    // The device keeps one while a mission stands between a ticket and its completion.
    static void Save(const std::string& chapterCode, int ticketNo, const CompleteTicketResult& result);
    static Option<CompleteTicketResult> Restore(const std::string& chapterCode, int ticketNo);
    static void Remove(const std::string& chapterCode, int ticketNo);

    void Read(Fields& fields);

  private:
    JsonValue Write() const;

    Json _data;
};

// The reader has come to the end of a ticket:
//
//     auto result = CompleteTicketResult::Of(co_await CompleteTicket(ticketCode));
//
// "user/status" comes with it, for what the ticket has changed.
inline Call CompleteTicket(const std::string& ticketCode) {
    return Call(User(CompleteTicketAction, {{"ticket_cd", ticketCode}}).And("user/status"));
}

}  // namespace rosarium
