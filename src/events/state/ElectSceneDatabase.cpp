/*
 * Joins the event, the character master and the player's status into what a vote screen shows. The
 * factory reads the status first and builds the route table from it. A later status replaces the
 * votes alone, so the table's scores and selection can be older than the status beside it.
 */
#include "events/state/ElectSceneDatabase.h"

#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

ElectEventRouteTable::ElectEventRouteTable(const ElectEvent& event, const MasterTable<CharaMst>& characters,
                                           const elect::UserStatus& status) {
    for (const elect::ElectScore& score : status.vote_chara_list) {
        auto candidate = event.FindVoteChara(score.vote_chara_cd);
        auto chara = candidate ? characters.Find(candidate->chara_cd) : std::nullopt;
        // A score whose candidate or character is not found still gets a record, with an empty
        // name.
        _records.push_back({.score = score,
                            .RouteName = chara ? chara->chara_name : "",
                            .SelectFlg = score.vote_chara_cd == status.mypage_select_chara_cd});
    }
}

Option<const ElectEventRouteTable::Record&> ElectEventRouteTable::GetSelectingRecord() const {
    return FirstWith(_records, &Record::SelectFlg, true);
}

ElectEventRouteTable::Record ElectEventRouteTable::GetChangePartnerModalContentRandomCellRecord() const {
    // The random cell shows as selected exactly when no character's record is.
    return {.score = {},
            .RouteName = Localize("ELECT_EVENT_CHANGE_PARTNER_RANDOM"),
            .SelectFlg = GetSelectingRecord().IsEmpty()};
}

VariableElectSceneDatabase VariableElectSceneDatabase::CreateVariableElectSceneDatabase(
    std::shared_ptr<const ElectEvent> event, const MasterTable<CharaMst>& characters, const Json& status) {
    VariableElectSceneDatabase made;
    // The table is built from _userStatus, so this comes first; event is moved from last because
    // the table still reads it.
    made.ApplyLatestUserStatus(status);
    made._routeTable = ElectEventRouteTable(*event, characters, made._userStatus);
    made._electEventMaster = std::move(event);
    return made;
}

void VariableElectSceneDatabase::ApplyLatestUserStatus(const Json& status) {
    // A status that cannot be read leaves a default one, not the previous one.
    _userStatus = status.As<elect::UserStatus>().GetOrElse(elect::UserStatus());
}

}  // namespace rosarium
