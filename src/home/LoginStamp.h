#pragma once

#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "core/net/Masters.h"

namespace rosarium::home {

// A sheet with a present for each day on which the player comes.
struct LoginStamp {
    struct Panel {
        int No = 0;  // from 1
        std::string CharaCode;
        std::string StandPicCode;
        std::string PresentItemCode;
        std::string Sheet;
        std::string VoiceCode;

        PictureFile StandPicture() const;
        Voice Line() const;

        void Read(Fields& fields);
    };

    std::string Code;
    int LoginCount = 0;        // the days before this visit
    bool EnableLogin = false;  // this visit adds a stamp
    bool LoopFlg = false;
    std::vector<Panel> Panels;

    // The sheets of "loginstamp/get": those that end first, then those that go round.
    static std::vector<LoginStamp> ListOf(const Replies& replies);
    // What its presents and lines are looked up in.
    static MasterSet Masters();

    // The number of the last panel that is stamped.
    int Day() const;
    Option<const Panel&> GetLoginStampPanelData(int no) const;

    void Read(Fields& fields);
};

}  // namespace rosarium::home
