/*
 * Lists the glossary's terms out of the localized texts, without a request of its own in the plan.
 * Build hands the list nothing but the numbers 1 to 12, and a row makes its three text keys from
 * its number when it is filled.
 */
#include <fmt/format.h>

#include <numeric>

#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"
#include "ui/Screen.h"
#include "ui/views/List.h"

namespace rosarium::collection {
namespace {

// The terms are numbered from 1 in the table of texts.
constexpr int glossaryTermCount = 12;

class GlossaryRow : public ListViewCell<int> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(GlossaryRow, _term, _reading, _meaning)); }

    void UpdateContent(const int& number) override {
        // Number 3 reads GLOSSARY_3_TERM, GLOSSARY_3_READING and GLOSSARY_3_MEANING, without
        // leading zeros.
        _term->SetText(Localize(fmt::format("GLOSSARY_{}_TERM", number)));
        _reading->SetText(Localize(fmt::format("GLOSSARY_{}_READING", number)));
        _meaning->SetText(Localize(fmt::format("GLOSSARY_{}_MEANING", number)));
    }

  private:
    Ref<Label> _term;
    Ref<Label> _reading;
    Ref<Label> _meaning;
};
REGISTER_COMPONENT(GlossaryRow);

class CollectionGlossarySceneController : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(CollectionGlossarySceneController, _terms)); }

  private:
    ScreenPlan Plan() override { return ScreenPlan().Header("TITLE_COLLECTION_GLOSSARY").Footer(); }

    void Build(const Replies&) override {
        // Starts as twelve zeros, which iota turns into 1 to 12. A further term needs its three
        // texts and a higher `glossaryTermCount`.
        std::vector<int> numbers(glossaryTermCount);
        std::iota(numbers.begin(), numbers.end(), 1);
        _terms->Show(std::move(numbers));
    }

    Ref<List> _terms;
};
REGISTER_COMPONENT(CollectionGlossarySceneController);

}  // namespace
}  // namespace rosarium::collection
