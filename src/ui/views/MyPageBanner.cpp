/*
 * Fills a banner's cell from its record, and runs the record's action when it is tapped. The cell
 * needs a BannerRow above it, which loads its texture and tells whether it was swiped. A second
 * component switches the marks for the banner that it is given.
 */
#include "ui/views/MyPageBanner.h"

#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "ui/views/BannerRow.h"

namespace rosarium {

REGISTER_COMPONENT(MyPageBanner);
REGISTER_COMPONENT(MyPageBannerAppealControl);

void MyPageBanner::Describe(Description& d) {
    d.Part("bonusImage", &MyPageBanner::_bonusImage)
        .Part("avatarName", &MyPageBanner::_avatarName)
        .Part("limitTimeText", &MyPageBanner::_limitTimeText)
        .Has(MEMBERS(MyPageBanner, _foot, OnClick));
}

void MyPageBanner::UpdateContent(const BannerInfo& banner) {
    GetNode().GetAbove<BannerRow>()->LoadTexture(*Get<Picture>(), banner.code);
    // The cell may have shown a banner with an item before, so one without has to clear the image.
    if (banner.avatarItemCode.empty()) {
        _bonusImage->Clear();
    } else {
        _bonusImage->Show(PackageTextureAvatar, "thumbnail/" + banner.avatarItemCode + ".png");
    }
    _avatarName->SetText(banner.avatarName);
    _limitTimeText->SetText(banner.limitText);
    // For the same reason a record without a colour gets back the one that Created kept.
    _limitTimeText->SetColor(banner.limitColor.GetOrElse(_plainColor));
    _foot->SetActive(!banner.limitText.empty());
}

void MyPageBanner::OnClick() {
    BannerRow& row = *GetNode().GetAbove<BannerRow>();
    // A click while the row counts as swiped must not lead away from the page.
    if (!row.IsSwiped()) ActionRunner::Run(Item().scene, row);
}

void MyPageBannerAppealControl::Describe(Description& d) {
    d.OptionalPart("_bannerAppealAnim03", &MyPageBannerAppealControl::_bannerAppealAnim03)
        .Has(MEMBERS(MyPageBannerAppealControl, _bannerAppealAnim01, _bannerAppealAnim02));
}

void MyPageBannerAppealControl::SetActiveBannerAppeal(const BannerInfo& banner) {
    ShowImportant(banner.isImportant);
    // An optional part, so a layout may do without it.
    if (_bannerAppealAnim03) _bannerAppealAnim03->SetActive(banner.isRevival);
}

void MyPageBannerAppealControl::ShowImportant(bool isImportant) {
    _bannerAppealAnim01->SetActive(isImportant);
    _bannerAppealAnim02->SetActive(isImportant);
}

}  // namespace rosarium
