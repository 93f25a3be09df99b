#include "events/state/ElectSceneDatabase.h"

#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

std::string ElectEventRouteTable::Record::GetDisplayRankString() const {
    return GetVoteCharacterCode().empty() ? "" : score.DisplayRank();
}

ElectEventRouteTable::ElectEventRouteTable(const ElectEvent& event, const MasterTable<CharaMst>& characters,
                                           const elect::UserStatus& status) {
    for (const elect::ElectScore& score : status.vote_chara_list) {
        auto candidate = event.FindVoteChara(score.vote_chara_cd);
        auto chara = candidate ? characters.Find(candidate->chara_cd) : std::nullopt;
        _records.push_back({.score = score,
                            .RouteName = chara ? chara->chara_name : "",
                            .SelectFlg = score.vote_chara_cd == status.mypage_select_chara_cd});
    }
}

Option<ElectEventRouteTable::Record> ElectEventRouteTable::GetRecord(std::string_view voteCharaCode) const {
    if (voteCharaCode.empty()) return GetChangePartnerModalContentRandomCellRecord();
    for (const Record& record : _records) {
        if (record.GetVoteCharacterCode() == voteCharaCode) return record;
    }
    return {};
}

Option<const ElectEventRouteTable::Record&> ElectEventRouteTable::GetSelectingRecord() const {
    return FirstWith(_records, &Record::SelectFlg, true);
}

ElectEventRouteTable::Record ElectEventRouteTable::GetChangePartnerModalContentRandomCellRecord() const {
    return {.score = {},
            .RouteName = Localize("ELECT_EVENT_CHANGE_PARTNER_RANDOM"),
            .SelectFlg = GetSelectingRecord().IsEmpty()};
}

void ElectEventRouteTable::ApplyCharacterRanking(const Json& data, bool isTallied) {
    std::vector<Json> ranks = data["rank_list"].Elements();
    for (Record& record : _records) {
        auto his = FirstOption(ranks, [&](const Json& rank) {
            return rank.GetAsString("vote_chara_cd") == record.GetVoteCharacterCode();
        });
        record.score.SetRank(his ? his->GetAsInt("rank", 0) : -1, isTallied);
    }
}

VariableElectSceneDatabase VariableElectSceneDatabase::CreateVariableElectSceneDatabase(
    std::shared_ptr<const ElectEvent> event, const MasterTable<CharaMst>& characters, const Json& status) {
    VariableElectSceneDatabase made;
    made.ApplyLatestUserStatus(status);
    made._routeTable = ElectEventRouteTable(*event, characters, made._userStatus);
    made._electEventMaster = std::move(event);
    return made;
}

void VariableElectSceneDatabase::ApplyLatestUserStatus(const Json& status) {
    _userStatus = status.As<elect::UserStatus>().GetOrElse(elect::UserStatus());
}

void VariableElectSceneDatabase::ApplyRouteTableLatestCharacterRanking(const Json& data) {
    _routeTable.ApplyCharacterRanking(data, _userStatus.ranking_tally_flg);
}

std::string VariableElectSceneDatabase::CharaCodeToVoteCharaCode(std::string_view charaCode) const {
    auto chara = FirstWith(_electEventMaster->vote_chara_list, &ElectEvent::VoteChara::chara_cd, charaCode);
    return chara && !charaCode.empty() ? chara->vote_chara_cd : "";
}

bool VariableElectSceneDatabase::IsRouteTopRankRankIn(std::string_view voteCharaCode) const {
    int rank = _routeTable.GetRecord(voteCharaCode).Map(&ElectEventRouteTable::Record::GetRank).GetOrElse(-1);
    auto bands = _electEventMaster->bonus_list.GetCharacterRankingBonus(voteCharaCode);
    auto top = FirstWith(bands, &BonusList::RankingBonus::from, 1);
    return rank > 0 && top && rank <= top->to;
}

}  // namespace rosarium
