/*
 * Reads the login sheets from the server's reply and works out which day of a sheet is reached.
 * Read settles whether this visit adds a stamp, and Day builds on that to turn the count of visits
 * into a panel number. Lines and presents are only codes here; their texts come from the masters
 * that Masters names, which must be loaded before Line is called.
 */
#include "home/LoginStamp.h"

#include <algorithm>
#include <cmath>

#include "assets/packages/Packages.h"
#include "records/PresentMst.h"
#include "rewards/Reward.h"

namespace rosarium::home {
namespace {

struct VoiceText {
    static constexpr auto action = "voice/mst";

    std::string voice_cd;
    std::string message_text;

    const std::string& Code() const { return voice_cd; }
    void Read(Fields& fields) { fields.Optional(NAMED(voice_cd, message_text)); }
};

}  // namespace

void LoginStamp::Panel::Read(Fields& fields) {
    float no = 0;
    // The number is read as a float and rounded, so 3.0 becomes panel 3. The bounds keep it well
    // inside what an int can hold.
    fields.Within(INT16_MIN, INT16_MAX).Optional(NAMED(no));
    No = int(std::nearbyint(no));
    fields.Optional("chara_cd, panel_cd, present_item_cd", CharaCode, StandPicCode, PresentItemCode);
    fields.Optional("sheet, voice_cd", Sheet, VoiceCode);
}

PictureFile LoginStamp::Panel::StandPicture() const {
    // A panel without a picture code of its own falls back on the picture of its character.
    return {PackageTextureLoginstamp, "chara/" + (StandPicCode.empty() ? CharaCode : StandPicCode) + ".png"};
}

Voice LoginStamp::Panel::Line() const {
    const std::string& text = rosarium::Masters::Row<VoiceText>(VoiceCode).message_text;
    return {.Code = VoiceCode, .Sheet = Sheet, .MessageText = text};
}

void LoginStamp::Read(Fields& fields) {
    int64_t is_enable_login = 0, loop_flg = 0;
    fields.Optional("cd, is_enable_login, loop_flg, panels", Code, is_enable_login, loop_flg, Panels);
    // One below the largest int, because Day may add 1 to it.
    fields.Within(0, INT32_MAX - 1).Optional("login_count", LoginCount);
    LoopFlg = loop_flg == 1;
    // Needs LoopFlg and Panels to be read already. A sheet of 7 panels that does not loop takes
    // its last stamp at a count of 6; at 7 it is full and adds none.
    EnableLogin = is_enable_login == 1 && (LoopFlg || LoginCount < std::ssize(Panels));
}

std::vector<LoginStamp> LoginStamp::ListOf(const Replies& replies) {
    auto sheets = replies.List<LoginStamp>("loginstamp/get", "loginstamp_mst_list");
    // False sorts before true, so the looping sheets come last. The sort is stable and keeps the
    // server's order within each group.
    std::ranges::stable_sort(sheets, {}, &LoginStamp::LoopFlg);
    return sheets;
}

MasterSet LoginStamp::Masters() {
    return Reward::Masters({RewardKind::Item, RewardKind::Card, RewardKind::Avatar})
        .Add<PresentMst, VoiceText>();
}

int LoginStamp::Day() const {
    int days = LoginCount + (EnableLogin ? 1 : 0);
    // A looping sheet of 7 with a count of 7 and a new stamp has 8 days: 7 % 7 + 1 is panel 1
    // again. With 7 days it is panel 7, not 0. No days or no panels give 0, which also avoids
    // dividing by zero.
    return days == 0 || Panels.empty() ? 0 : (days - 1) % int(Panels.size()) + 1;
}

Option<const LoginStamp::Panel&> LoginStamp::GetLoginStampPanelData(int no) const {
    // Looks for the number a panel bears, not its position in the list. The answer refers into
    // Panels, so the sheet must outlive it.
    return FirstOption(Panels, [no](const Panel& panel) { return panel.No == no; });
}

}  // namespace rosarium::home
