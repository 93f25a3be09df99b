/*
 * Leads the player through a vote, from the choice of a partner to the thanks. RunVote loads what
 * the dialogs need and hands over to a VoteFlow, which keeps the first dialog open while
 * FollowDecisions takes one decision after another from it. Cast turns a decision into a sent vote
 * or returns early, and the loop then waits for the next one. _hasVoted ends the loop and is also
 * the result.
 */
#include "events/shell/VoteDialogs.h"

#include "assets/packages/PackageSet.h"
#include "events/shell/VoteModals.h"
#include "events/state/Lookup.h"
#include "records/CharaMst.h"
#include "ui/Ask.h"

namespace rosarium {
namespace {

class VoteFlow {
  public:
    VoteFlow(VoteSetting setting, SendVote send, std::function<Routine<>()> refresh)
        : _setting(std::move(setting)), _send(std::move(send)), _refresh(std::move(refresh)) {}

    Routine<bool> Run(ElectEventVoteParam start) {
        // Runs both side by side, and goes on only when the dialog has closed and the loop has
        // ended.
        co_await All(OpenVoteCharaSelectModal(start), FollowDecisions());
        co_return _hasVoted;
    }

  private:
    Routine<> OpenVoteCharaSelectModal(ElectEventVoteParam start) {
        co_await Ask<ElectEventCharaSelectModal>([&](ElectEventCharaSelectModal& modal) {
            // NextDecision takes an empty Ref for a closed dialog, so this must be set before
            // FollowDecisions first looks at it.
            _charaSelect = modal;
            modal.Init(_setting, start);
        });
    }

    // Whoever turns back from a later dialog finds her choice as she left it.
    Routine<> FollowDecisions() {
        while (!_hasVoted) {
            Option<ElectEventVoteParam> vote =
                co_await ElectEventCharaSelectModal::NextDecision(_charaSelect);
            if (!vote) co_return;
            co_await Cast(*vote);
        }
        // Closing the dialog ends the Ask that Run is still waiting for.
        if (_charaSelect) _charaSelect->Close();
    }

    Routine<> Cast(ElectEventVoteParam vote) {
        InputPause pause;
        // The dereference relies on CharaCd naming a candidate; the ballot enables only those.
        VoteSetting::Candidate candidate =
            *FirstWith(_setting.candidates, &VoteSetting::Candidate::chara_cd, vote.CharaCd);
        vote.VoteCharaCd = candidate.vote_chara_cd;
        if (!co_await OpenVoteCategoryModal(vote)) co_return;
        int answer = co_await Ask<ElectEventVoteConfirmModal>({_setting.Confirmation(vote), candidate.face});
        if (answer != ElectEventVoteConfirmModal::Yes) co_return;

        co_await _send(vote);
        _hasVoted = true;
        // _hasVoted is already set here, so the loop stops once both the thanks and the refresh
        // have ended.
        co_await All(OpenVoteResultModal({_setting, candidate, vote}), _refresh());
    }

    // Writes the category into the caller's vote. If there is no question to ask, place stays 0
    // and the first category is taken; without categories the code is left alone.
    Routine<bool> OpenVoteCategoryModal(ElectEventVoteParam& vote) {
        int place = 0;
        if (_setting.AsksCategory()) place = co_await Ask<ElectEventVoteCategorySelectModal>(_setting);
        if (place == dismissed) co_return false;
        if (!_setting.categories.empty()) vote.VoteCategoryCd = _setting.categories[place].category_cd;
        co_return true;
    }

    static Routine<> OpenVoteResultModal(ElectEventVoteResultModal::Content content) {
        co_await Ask<ElectEventVoteResultModal>(content);
    }

    VoteSetting _setting;
    SendVote _send;
    std::function<Routine<>()> _refresh;
    Ref<ElectEventCharaSelectModal> _charaSelect;
    bool _hasVoted = false;
};

}  // namespace

Routine<bool> RunVote(VoteSetting setting, ElectEventVoteParam start, SendVote send,
                      std::function<Routine<>()> refresh) {
    InputPause pause;
    // The ballot is built from CharaMst, so it has to be loaded before the first dialog opens.
    if (!co_await Masters::Load<CharaMst>()) co_await EndRoutine();
    if (!setting.candidates.empty()) co_await PackageSet{setting.candidates.front().face.package}.Need();
    // The flow lives in this routine's frame, and so outlasts the steps that use its members.
    // Setting is moved only after its last use above.
    VoteFlow flow(std::move(setting), std::move(send), std::move(refresh));
    co_return co_await flow.Run(start);
}

}  // namespace rosarium
