/*
 * Gives album screens a common plan, a filter by character and the handling of new marks.
 * OfferCharas fills the filter as `_rule` says, and KeepsChara tests items against the choice;
 * both heed takesSeasons, so that offered and tested codes fit together.
 */
#include "collection/album/AlbumScreen.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "records/CharaMst.h"

namespace rosarium::collection {

REGISTER_COMPONENT(AlbumShelf);

void AlbumScreen::Describe(Description& d) { d.Has(MEMBERS(AlbumScreen, _chara)); }

ScreenPlan AlbumScreen::AlbumPlan(const char* title, Back back) {
    return ScreenPlan()
        .Packages(PackageTextureChara)
        .Masters<CharaMst>()
        .User("user/statusmin")
        .Header(title, std::move(back))
        .Footer();
}

void AlbumScreen::OfferCharas(std::vector<std::string> charaCodes, const std::string& partner,
                              std::string chosen) {
    if (chosen.empty()) chosen = CharaMstExtension::GetOriginalCharaCd(partner);
    // Comes after the fallback to the partner, so that a common code from there opens on all too.
    if (_rule.commonStartsOnAll && chosen == CharaMst::COMMON_CHARA_CD) chosen = CharaFilter::SelectAll;

    auto offered = CharaFilter::CodesOf(charaCodes, [this](const std::string& code) {
        return _rule.takesSeasons ? CharaMstExtension::GetOriginalCharaCd(code) : code;
    });
    // The entry for all is not counted: two entries leave one character, which is below 2.
    size_t besideAll = offered.size() - 1;
    _chara->PreselectAll(_rule.aloneOpensOnAll && besideAll < 2);
    _chara->Offer(std::move(offered), std::move(chosen));
}

bool AlbumScreen::KeepsChara(const std::string& charaCode) const {
    if (!_rule.takesSeasons) return _chara->Keeps(charaCode);
    // One choice covers the codes of all the character's seasons, so a match with one of them is
    // enough.
    return std::ranges::any_of(
        CharaMstExtension::GetCharaCdList(_chara->Chosen()),
        [&](const std::string& code) { return code == CharaFilter::SelectAll || code == charaCode; });
}

Routine<> AlbumScreen::FirstView(NewMark mark, User report) {
    if (!mark.IsNew()) co_return;
    co_await Send(std::move(report));
    mark.Clear();
}

}  // namespace rosarium::collection
