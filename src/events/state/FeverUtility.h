#pragma once

#include <vector>

#include "events/state/EventRecord.h"
#include "records/UserStatus.h"

// Which fevers run for the player. "Now" is the time of her status, which has to hold "user/eventstatus".
namespace rosarium::FeverUtility {

// Only the first of the event's own fevers that runs is ever looked at.
Option<const Fever&> FindActiveAnyFever(const EventRecord& event, int64_t now);
// Of a collect or a vote event: that one if it is of just this type, else the player's private one, whatever
// its times say.
Option<Fever> FindActiveFever(FeverType type, const EventRecord& event, const UserStatus& status);
bool InAnyFever(const EventRecord& event, const UserStatus& status);

struct RemainingTime {
    int64_t hours = 0;
    int64_t minutes = 0;
};
RemainingTime CalcRemainingTime(int64_t endedAt, int64_t now);

// Whose fevers the home screen announces, and how often. The collect family stands for the vote events too;
// its events have to be loaded.
class CheckFeverService {
  public:
    CheckFeverService(EventFamily family, const UserStatus& status);

    // Of the running events that she has entered: the first for everybody, and her own.
    const std::vector<Fever>& Running() const { return _running; }
    // Those of them that she has not been told of in the last six hours.
    std::vector<Fever> Check() const;
    // The device has a few slots for that. A fever that finds none free is announced at every visit.
    void SaveShowModalLog(const Fever& fever) const;

  private:
    struct Held {
        std::string code;
        int64_t start, end;
    };
    void AddFeversOf(const std::string& eventCode, std::initializer_list<Held> privateOnes);
    bool CanShowFeverModal(const std::string& feverCode) const;

    EventFamily _family;
    int64_t _now;
    std::vector<Fever> _running;
};

}  // namespace rosarium::FeverUtility
