#pragma once

#include <map>
#include <string>
#include <vector>

#include "economy/items/presentbox/PresentBoxListCellData.h"

namespace rosarium::presents {

// The reply of "present/receive". It says why something was not received, and is no refusal for that.
struct PresentReceive {
    double status = 0;
    std::vector<std::string> error_cds;
    std::map<std::string, int32_t> receive_count;

    bool HasReceived() const { return status >= 1 && status < 2; }
    int64_t ReceivedCount() const;
    void Read(Fields& fields) { fields.Optional(NAMED(status, error_cds, receive_count)); }
};

// What came of asking for some rows.
struct Receipt {
    PresentReceive presents;
    bool hasRewards = false;
    bool rewardsWereTaken = false;  // before: the server has refused them

    bool HasReceived() const { return hasRewards || presents.HasReceived(); }
};

// `listedAt` is the server's time of the list that the rows are from.
Routine<Receipt> RequestReceiveCore(PresentRows rows, ItemType type, bool isFilter, int64_t listedAt);

// Keys or texts.
struct ReceiveNotice {
    std::string title = "PRESENT_TITLE_ERROR_01";
    std::string text;
    bool isReload = false;
    bool offersCloset = false;
};
// For a tab that had so many rows. None unless the reply names exactly one reason.
Option<ReceiveNotice> ReceiveErrorNotice(const PresentReceive& reply, ItemType type, int rowCount);

}  // namespace rosarium::presents
