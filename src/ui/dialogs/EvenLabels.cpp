#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// For answers side by side: where one has to be smaller for its place, the others keep to its size.
class EvenLabels : public Component {
  public:
    static void Describe(Description&) {}

  protected:
    void Start() override {
        for (Label* label : GetNode().GetAllBelow<Label>(true))
            _answers.push_back({label, label->Style().size, label->Style().letterSpacing});
    }

    void LateUpdate() override {
        std::string written;
        for (const Answer& answer : _answers)
            if (IsShown(answer))
                written += fmt::format("{}\n{}\n", answer.label->Text(), Place(answer).Size().x);
        if (written == _written) return;
        _written = std::move(written);

        float size = 100;
        for (const Answer& answer : _answers)
            if (IsShown(answer)) size = std::min(size, FittingSize(answer));
        for (const Answer& answer : _answers) {
            TextStyle style = answer.label->Style();
            style.size = std::min(size, answer.size);
            style.letterSpacing = answer.spacing * style.size / answer.size;
            answer.label->SetStyle(style);
        }
    }

  private:
    static constexpr float Air = 14;  // between the longest answer and its button's stars

    struct Answer {
        Ref<Label> label;
        float size;
        float spacing;
    };

    static const Node& Place(const Answer& answer) { return answer.label->GetNode(); }

    static bool IsShown(const Answer& answer) {
        return answer.label && answer.label->IsActive() && !answer.label->Text().empty();
    }

    // A price's label is as wide as its text, and has all the room it wants.
    float FittingSize(const Answer& answer) const {
        const Node& place = Place(answer);
        if (place.Parent()->Parent() != &GetNode()) return answer.size;
        TextStyle style = answer.label->Style();
        style.size = answer.size;
        style.letterSpacing = answer.spacing;
        float width = TextWidth(GetGame().Keep<Texts>().fonts, answer.label->Text(), style);
        return width > 0 ? answer.size * std::min(1.f, (place.Size().x - Air) / width) : answer.size;
    }

    std::vector<Answer> _answers;
    std::string _written;
};
REGISTER_COMPONENT(EvenLabels);

}  // namespace
}  // namespace rosarium
