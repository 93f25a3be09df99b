/*
 * Lists the chapters of the character whose code the scene holds, with a button that leads to
 * another of his seasons. Plan takes the code from the scene; the request for the list and the
 * search for the other season both use it. Changing the season and going back are left to the
 * scene.
 */
#include "assets/packages/Packages.h"
#include "collection/replay/CollectionStrategyScene.h"
#include "collection/replay/SeasonButton.h"
#include "engine/scene/Description.h"
#include "story/catalogue/list/StoryListControllerBase.h"

namespace rosarium::collection {
namespace {

// One character's chapters, with the letters and the stories beside them. The chapters themselves stay shut.
class StrategyStoryListSceneController : public StoryListControllerBase {
  public:
    static void Describe(Description& d) {
        StoryListControllerBase::Describe(d);
        d.Has(MEMBERS(StrategyStoryListSceneController, _seasonButton, ChangeSeason, OnBackButton));
    }

  private:
    CollectionStrategySceneController& Scene() const { return CollectionStrategySceneController::Of(*this); }
    Option<const StrategyChara&> OtherSeason() const { return Scene().cast.OtherSeasonOf(_charaCode); }

    JsonValue::Object GetUserStoryListParameter() const override {
        return {{"type", "collection"}, {"chara_cd", _charaCode}};
    }

    ScreenPlan Plan() override {
        // Set before the base class plans, since GetUserStoryListParameter puts it into the
        // request. Outside such a scene it stays as it was.
        if (auto* scene = GetNode().GetAbove<CollectionStrategySceneController>())
            _charaCode = scene->CharaCode();
        return StoryListControllerBase::Plan().Packages(PackageTextureCharaSelection);
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        co_await StoryListControllerBase::BuildRoutine(replies);
        auto other = OtherSeason();
        _seasonButton->GetNode().SetActive(other.NonEmpty());
        // A season that she has not chosen is shown too, but UpdateContent makes its button deaf
        // to taps.
        if (other) _seasonButton->UpdateContent(*other);
    }

    void ChangeSeason() {
        if (auto other = OtherSeason()) Scene().ShowChapters(other->chara_cd);
    }
    void OnBackButton() { Scene().ReturnToMain(); }

    std::string _charaCode;
    Ref<SeasonButton> _seasonButton;
};
REGISTER_COMPONENT(StrategyStoryListSceneController);

}  // namespace
}  // namespace rosarium::collection
