/*
 * Shows the grid of characters and leads from a tap to the chapters of one season. Build makes the
 * cast from the master and the reply, leaves it in the scene for the chapter list, and fills the
 * grid with those whom it offers. A tap goes straight to the chapters if no other season is out or
 * the route is the common one. Otherwise a dialog asks for the season, and its answer is an index
 * into the list it was given.
 */
#include "collection/replay/CollectionStrategyScene.h"
#include "collection/replay/SeasonButton.h"
#include "engine/scene/Description.h"
#include "engine/view/Group.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"
#include "records/Seasons.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/views/List.h"

namespace rosarium::collection {
namespace {

using ShowType = StrategyChara::Type;

class StrategyCharaGridViewCell : public GridViewCell<StrategyChara> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(StrategyCharaGridViewCell, _charaImage, _name, _delivery));
    }

    void UpdateContent(const StrategyChara& chara) override {
        constexpr Color neverChosen{0.5f, 0.5f, 0.5f, 1};
        // A first season that was never chosen is still lit when a later one was, so that a tap
        // can lead to the later one.
        bool isActive = chara.ShowType == ShowType::Selected ||
                        (!IsOfCommonRoute(chara) && chara.CheckSeasonCharaShowType(ShowType::Selected));
        _charaImage->Show(PictureOf::CharaSelect(chara.chara_cd));
        _charaImage->SetColor(isActive ? Color::White() : neverChosen);
        // A button that is off would grey the words of its tag.
        Get<Group>()->SetBlocksTaps(isActive);
        _name->SetText(chara.chara_name);
        _delivery->SetText(Localize(DeliveryOf(chara)));
    }

  private:
    static const char* DeliveryOf(const StrategyChara& chara) {
        if (chara.ShowType == ShowType::NotDerivered) return "STRATEGY_NOT_DELIVERED";
        // HasSeason tells that another season is out, the check that none in his list is still to
        // come. With the second out and a listed third not, the tag stays STRATEGY_DELIVERED.
        bool hasAllSeasons = chara.HasSeason && !chara.CheckSeasonCharaShowType(ShowType::NotDerivered);
        return hasAllSeasons ? "STRATEGY_DELIVERED_SEASONS" : "STRATEGY_DELIVERED";
    }

    Ref<Picture> _charaImage;
    Ref<Label> _name;
    Ref<Label> _delivery;
};
REGISTER_COMPONENT(StrategyCharaGridViewCell);

// Answers with the place of the chosen season.
class StrategySeasonSelectModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(StrategySeasonSelectModal, _seasons, OnClickSeason));
    }

    using Content = std::vector<StrategyChara>;
    void Fill(const Content& seasons) { _seasons->Show(seasons); }

  private:
    void OnClickSeason(int index) { OnClick(this, index); }

    Ref<List> _seasons;
};
REGISTER_COMPONENT(StrategySeasonSelectModal);

// Whose route she wants to look back on.
class StrategyCharaSelect : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(StrategyCharaSelect, _gridView, OnPressCell)); }

  private:
    CollectionStrategySceneController& Scene() const { return CollectionStrategySceneController::Of(*this); }

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureCharaSelection)
            .Masters<CharaMst>()
            .User("chara/listselected")
            .Header("TITLE_COLLECTION_STRATEGY")
            .Footer();
    }

    void Build(const Replies& replies) override {
        auto selected = replies["chara/listselected"]["chara_cd_list"].As<std::vector<std::string>>();
        // Without a list in the reply, the cast is built as if she had chosen nobody, and no one
        // is Selected.
        Scene().cast = StrategyCast(selected.GetOrElse(std::vector<std::string>()), replies.Timestamp());
        _charas = Scene().cast.Offered();
        _gridView->Show(_charas);
    }

    Routine<> OnPressCell(int index) {
        const StrategyChara chara = _charas.at(index);
        // HasSeason may be set for the common route too, so that route is tested on its own.
        if (!chara.HasSeason || IsOfCommonRoute(chara)) co_return Scene().ShowChapters(chara.chara_cd);
        co_await ShowSeasonSelectModal(chara.chara_cd);
    }

    Routine<> ShowSeasonSelectModal(std::string charaCd) {
        // Kept for as long as the dialog is open, so that the answer still fits the list that was
        // shown.
        const std::vector<StrategyChara> seasons = AllSeasonsOf(charaCd);
        int chosen = co_await Ask<StrategySeasonSelectModal>(seasons);
        if (chosen != dismissed) Scene().ShowChapters(seasons.at(chosen).chara_cd);
    }

    // One that is not listed yet counts as not delivered.
    std::vector<StrategyChara> AllSeasonsOf(const std::string& charaCd) const {
        std::vector<StrategyChara> seasons;
        for (const std::string& code : CharaMstExtension::GetCharaCdList(charaCd)) {
            auto listed = Scene().cast.Find(code);
            // With nobody selected and a time of 0, a start of 0 or later does not lie before it,
            // so ShowType stays NotDerivered.
            seasons.push_back(listed ? *listed : StrategyChara(Masters::Row<CharaMst>(code), {}, 0));
        }
        return seasons;
    }

    std::vector<StrategyChara> _charas;
    Ref<Grid> _gridView;
};
REGISTER_COMPONENT(StrategyCharaSelect);

}  // namespace
}  // namespace rosarium::collection
