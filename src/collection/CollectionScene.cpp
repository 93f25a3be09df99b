/*
 * Opens one of nine collection scenes by name, one handler for each. The screen keeps no state and
 * its plan asks for no data, only for header and footer. The handlers are made known in Describe,
 * so a further collection needs an entry there as well as its handler.
 */
#include "engine/scene/Description.h"
#include "ui/OpenScene.h"
#include "ui/Screen.h"

namespace rosarium::collection {
namespace {

// The way to each of the collections.
class CollectionSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CollectionSceneController, OnSavedStoryButton, OnStillButton, OnCardButton,
                      OnVoiceButton, OnLetterButton, OnMyPageFrameButton, OnStrategyButton, OnGlossaryButton,
                      OnMovieButton));
    }

  private:
    // The header offers no way back, as the collections start here; the movie scene, for one,
    // names this scene as its own way back.
    ScreenPlan Plan() override { return ScreenPlan().Header("TITLE_COLLECTION", Back::None()).Footer(); }

    void OnSavedStoryButton() { OpenScene("CollectionSavedStoryScene"); }
    void OnStillButton() { OpenScene("CollectionStillScene"); }
    void OnCardButton() { OpenScene("CollectionCardScene"); }
    void OnVoiceButton() { OpenScene("CollectionVoiceScene"); }
    void OnLetterButton() { OpenScene("CollectionLetterScene"); }
    void OnMyPageFrameButton() { OpenScene("CollectionMyPageFrameScene"); }
    void OnStrategyButton() { OpenScene("CollectionStrategyScene"); }
    void OnGlossaryButton() { OpenScene("CollectionGlossaryScene"); }
    void OnMovieButton() { OpenScene("CollectionMovieScene"); }
};
REGISTER_COMPONENT(CollectionSceneController);

}  // namespace
}  // namespace rosarium::collection
