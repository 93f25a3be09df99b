/*
 * Shows a hint and whoever gives it. The text is set at once, while the picture waits until the
 * box has some alpha, so both SetTip and SetAlpha lead to ShowChara.
 */
#include "ui/shell/LoadingTipsTextBoxView.h"

#include <algorithm>

#include "core/store/UserConfig.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(LoadingTipsTextBoxView);

void LoadingTipsTextBoxView::Describe(Description& d) {
    d.Has(MEMBERS(LoadingTipsTextBoxView, _group, _chara, _namePlate, _name, _tipsText));
}

void LoadingTipsTextBoxView::SetTip(const std::string& charaCode, const std::string& text) {
    _charaCode = charaCode;
    _tipsText->SetText(text);
    // A hidden box only keeps the code. The next alpha above 0 finds no sprite and looks the
    // picture up then.
    if (GetAlpha() > 0) ShowChara();
}

// The large picture is in memory only while it is seen.
void LoadingTipsTextBoxView::SetAlpha(float alpha) {
    alpha = std::clamp(alpha, 0.0f, 1.0f);
    if (alpha == 0) _chara->SetSprite(nullptr);
    if (alpha > 0 && !_chara->GetSprite()) ShowChara();
    _group->SetAlpha(alpha);
}

void LoadingTipsTextBoxView::ShowChara() {
    const Layouts& layouts = GetGame().Keep<Layouts>();
    // A code for which no sprite is found is treated like an empty one: common picture, localized
    // name.
    SpriteRef partner = _charaCode.empty() ? nullptr : layouts.FindSprite("ZOR_loading_chara_" + _charaCode);
    std::string name = partner ? UserConfig::GetCharaMstCharaName(_charaCode) : Localize("LOADING_TIPS_NAME");
    _chara->SetSprite(partner ? partner : layouts.FindSprite("ZOR_loading_chara"));
    _namePlate->SetActive(!name.empty());
    _name->SetText(name);
}

}  // namespace rosarium
