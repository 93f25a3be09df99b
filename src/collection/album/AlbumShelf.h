#pragma once

#include "engine/scene/Description.h"
#include "ui/views/ChoiceButton.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::collection {

// One paged list of an album with its refine button and its counter.
class AlbumShelf : public Component {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(AlbumShelf, _pages, _refine, _count)); }

    PagedCollection& Pages() const { return *_pages; }
    Label& Counter() const { return *_count; }
    template <class T>
    void RefineBy(std::vector<FilterChoice<T>> choices) {
        _pages->FilterBy<T>(*_refine, std::move(choices));
    }

  private:
    Ref<PagedCollection> _pages;
    Ref<ChoiceButton> _refine;
    Ref<Label> _count;
};

}  // namespace rosarium::collection
