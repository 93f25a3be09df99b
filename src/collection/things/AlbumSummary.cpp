/*
 * Fills a picture and two labels on behalf of the modals that hold it; Show writes all three, so
 * nothing of an earlier item stays.
 */
#include "collection/things/AlbumSummary.h"

#include "engine/scene/Description.h"

namespace rosarium::collection {

REGISTER_COMPONENT(AlbumSummary);

void AlbumSummary::Describe(Description& d) { d.Has(MEMBERS(AlbumSummary, _thumbnail, _name, _situation)); }

void AlbumSummary::Show(const PictureFile& thumbnail, const std::string& name, const std::string& situation) {
    _thumbnail->Show(thumbnail);
    _name->SetText(name);
    _situation->SetText(situation);
}

}  // namespace rosarium::collection
