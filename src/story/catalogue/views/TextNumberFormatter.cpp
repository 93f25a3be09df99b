#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/Format.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// Keeps a number within the room that its label has: the greatest of so many digits stands for all beyond.
//
//     StatusChip { value.id: _ticketQt  + TextNumberFormatter { } }
class TextNumberFormatter : public Component {
  public:
    static void Describe(Description& d) {
        d.Part("value", &TextNumberFormatter::_text)
            .Field("maxLength", &TextNumberFormatter::_maxLength)
            .Field("separate", &TextNumberFormatter::_separate);
    }

  protected:
    void Start() override { NumberFormat(); }

  private:
    // A text that is no number stays.
    void NumberFormat() {
        const std::string& text = _text->Text();
        int64_t number = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (error != std::errc() || *end) return;
        int64_t shown = std::min<int64_t>(number, std::llround(std::pow(10, _maxLength)) - 1);
        _text->SetText(Format(_separate ? "{0:#,0}" : "{0}", shown));
    }

    Ref<Label> _text;
    int _maxLength = 5;
    bool _separate = true;
};
REGISTER_COMPONENT(TextNumberFormatter);

}  // namespace
}  // namespace rosarium
