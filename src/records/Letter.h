#pragma once

#include <cstdint>
#include <string>

#include "records/CharaMst.h"
#include "records/LetterMst.h"

namespace rosarium {

// A letter that the player has received, with what the loaded masters of letters and characters know of it.
// Of several rows with one code the last counts here.
struct Letter : LetterMst {
    Letter() = default;
    explicit Letter(const OwnedLetter& owned)
        : LetterMst(
              Masters::TableOf<LetterMst>().FindLast(owned.letter_cd).GetOrElse(LetterMst{owned.letter_cd})),
          UserLetterID(owned.user_letter_id),
          ReadFlag(owned.read_flg == 1),
          ReceiptDate(owned.receipt_date),
          CharaName(
              Masters::TableOf<CharaMst>().FindLast(chara_cd).Map(&CharaMst::chara_name).GetOrElse("")) {}

    int64_t UserLetterID = 0;
    bool ReadFlag = false;
    int64_t ReceiptDate = 0;
    std::string CharaName;
};

}  // namespace rosarium
