/*
 * Carries avatar data between the server and AvatarDataManager. Plan lists what a screen needs
 * while it opens, and OnLoadAvatarApi fetches the same for one that is already open. For saving,
 * PrepareSave joins the snapshot and the equipped items into one request and returns it to the
 * caller.
 */
#include "avatar/rig/AvatarApiLoadService.h"

#include <algorithm>

#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/AvatarResourceLoadService.h"
#include "records/CharaMst.h"

namespace rosarium::AvatarApiLoadService {
namespace {

// Towards zero. What a server has sent may be beyond every integer.
int Truncated(float value) { return int(std::clamp(value, -1e9f, 1e9f)); }

// Fractions are cut, not rounded: -175.8 becomes -175. The names bind by the order in which the
// coordinate's fields are declared, so reordering those would mix up the values.
JsonValue CreateParameter(const UserAvatarItem& item) {
    auto& [x, y, z, angle, isMirrored] = item.Coordinate;
    JsonValue coordinate{{"x", Truncated(x)},
                         {"y", Truncated(y)},
                         {"z", Truncated(z)},
                         {"angle", Truncated(angle)},
                         {"reverse_flg", isMirrored ? 1 : 0}};
    return {{"user_item_id", item.UserItemId}, {"coordinate", std::move(coordinate)}};
}

}  // namespace

MasterSet AvatarMasters() { return MasterSet::Of<AvatarMst, CharaMst>(); }

ScreenPlan Plan() {
    return ScreenPlan()
        .Packages(AvatarResourceLoadService::Packages())
        .Masters(AvatarMasters())
        .User("avatar/list")
        .User("user/status");
}

Routine<Option<AvatarDataManager>> OnLoadAvatarApi() {
    co_await AvatarResourceLoadService::Packages().Need();
    // The two replies are those that Plan names and that AvatarDataManager's constructor reads;
    // the three places have to agree.
    Replies replies = co_await Masters::LoadBeside(AvatarMasters(), User("avatar/list").And("user/status"));
    if (!replies) co_return {};
    co_return AvatarDataManager(replies);
}

JsonValue EquipAvatars(const AvatarItems& items) {
    JsonValue list = JsonValue::Array();
    for (auto& item : items) list.Add(CreateParameter(*item));
    return list;
}

Actions SaveRequest(std::string charaCd, AvatarSnapshot snapshot, JsonValue equipAvatars,
                    std::string_view changeAvatarType) {
    return User("avatar/save", {{"chara_cd", std::move(charaCd)},
                                {"thumbnail_image", std::move(snapshot.image)},
                                {"thumbnail_image_s", std::move(snapshot.halfImage)},
                                {"change_avatar_type", changeAvatarType},
                                {"equip_avatars", std::move(equipAvatars)}});
}

// Both data and changeAvatarType are used again after the snapshot, so what they refer to must
// outlive the routine.
Routine<Actions> PrepareSave(Ref<Node> screen, const AvatarDataManager& data,
                             std::string_view changeAvatarType) {
    AvatarSnapshot snapshot;
    // For a change of the partner alone the snapshot stays as constructed and goes into the
    // request like that.
    if (changeAvatarType != AvatarConfig::PartnerAvatarType)
        snapshot = co_await ThumbnailCapture::Take(screen, data);
    co_return SaveRequest(data.AvatarCharaCd, std::move(snapshot), EquipAvatars(data.GetEquipAvatarList()),
                          changeAvatarType);
}

}  // namespace rosarium::AvatarApiLoadService
