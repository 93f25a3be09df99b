/*
 * Picks a ribbon and a localized text from the same two tests of the route, so that both agree. A
 * route that is neither A nor B gets the normal ribbon and the general chapter title.
 */
#include "story/catalogue/views/StoryChapterNumberView.h"

#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "story/catalogue/chapters/StoryChapter.h"

namespace rosarium {

REGISTER_COMPONENT(StoryChapterNumberView);

void StoryChapterNumberView::Describe(Description& d) {
    d.Has(MEMBERS(StoryChapterNumberView, _chapterRibonImage_Normal, _chapterRibonImage_RouteA,
                  _chapterRibonImage_RouteB, _chapterNumber));
}

void StoryChapterNumberView::Init(std::string_view route, int chapterNum) {
    bool isA = RouteType::IsRouteA(route), isB = RouteType::IsRouteB(route);
    // All three nodes are set on each call, so a second Init for another route leaves no earlier
    // ribbon on.
    _chapterRibonImage_Normal->SetActive(!isA && !isB);
    _chapterRibonImage_RouteA->SetActive(isA);
    _chapterRibonImage_RouteB->SetActive(isB);
    _chapterNumber->SetText(Localize(isA   ? "ROUTE_A_TYPE"
                                     : isB ? "ROUTE_B_TYPE"
                                           : "CHAPTER_CELL_TITLE",
                                     chapterNum));
}

}  // namespace rosarium
