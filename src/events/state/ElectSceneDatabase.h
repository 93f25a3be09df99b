#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/net/MasterTable.h"
#include "events/state/ElectStatus.h"
#include "records/CharaMst.h"

namespace rosarium {

// The characters that the player can vote for, in the order of her status.
class ElectEventRouteTable {
  public:
    struct Record {
        elect::ElectScore score;  // without a code for "let chance choose"
        std::string RouteName;
        bool SelectFlg = false;  // he stands on her first page

        const std::string& GetVoteCharacterCode() const { return score.vote_chara_cd; }
    };

    ElectEventRouteTable() = default;
    ElectEventRouteTable(const ElectEvent& event, const MasterTable<CharaMst>& characters,
                         const elect::UserStatus& status);

    const std::vector<Record>& Records() const { return _records; }
    Option<const Record&> GetSelectingRecord() const;
    Record GetChangePartnerModalContentRandomCellRecord() const;

  private:
    std::vector<Record> _records;
};

// What a screen of the vote event knows for as long as it lives.
class VariableElectSceneDatabase {
  public:
    // The status is the data of "collect/user/status".
    static VariableElectSceneDatabase CreateVariableElectSceneDatabase(
        std::shared_ptr<const ElectEvent> event, const MasterTable<CharaMst>& characters, const Json& status);

    const ElectEvent& GetElectEventMaster() const { return *_electEventMaster; }
    const elect::UserStatus& GetElectEventUserStatus() const { return _userStatus; }
    const ElectEventRouteTable& GetElectEventRouteTable() const { return _routeTable; }

    // The route table stays as it was built.
    void ApplyLatestUserStatus(const Json& status);

  private:
    std::shared_ptr<const ElectEvent> _electEventMaster = std::make_shared<ElectEvent>();
    elect::UserStatus _userStatus;
    ElectEventRouteTable _routeTable;
};

}  // namespace rosarium
