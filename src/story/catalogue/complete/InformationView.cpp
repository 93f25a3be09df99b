/*
 * Fills the parts of a layout from one page of news at a time. Setup stores the pages and shows
 * the first, Next moves the index on, and PlayVoice speaks for the page at that index.
 */
#include "story/catalogue/complete/InformationView.h"

#include "assets/sound/Speak.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(InformationView);

// The visible parts are optional because layouts differ, so SetInformation tests each before using
// it.
void InformationView::Describe(Description& d) {
    d.OptionalPart("title", &InformationView::_title)
        .OptionalPart("_leadText", &InformationView::_leadText)
        .OptionalPart("_message", &InformationView::_message)
        .OptionalPart("_note", &InformationView::_note)
        .OptionalPart("_serif", &InformationView::_serif)
        .OptionalPart("_voiceArea", &InformationView::_voiceArea)
        .OptionalPart("_picture", &InformationView::_picture)
        .OptionalPart("_thumbnail", &InformationView::_thumbnail)
        .Has(MEMBERS(InformationView, PlayVoice));
}

void InformationView::Setup(std::vector<Information> pages) {
    _pages = std::move(pages);
    // Keeps at least one page, so that _pages[_index] is valid here and in PlayVoice.
    if (_pages.empty()) _pages.emplace_back();
    SetInformation(_pages[_index = 0]);
}

bool InformationView::Next() {
    // With two pages the first call shows the second and gives false; the next call gives true and
    // leaves that page standing.
    if (_index + 1 >= _pages.size()) return true;
    SetInformation(_pages[++_index]);
    return false;
}

void InformationView::PlayVoice() {
    // A page without a voice stays silent.
    if (const auto& voice = _pages[_index].voice) StartRoutine(Speak(voice));
}

void InformationView::SetInformation(const Information& page) {
    auto show = [](const Ref<Label>& label, const std::string& text) {
        if (!label) return;
        label->SetText(text);
        // An empty text hides its label, so nothing from the page before remains.
        label->GetNode().SetActive(!text.empty());
    };
    show(_title, page.title);
    show(_leadText, page.lead);
    show(_message, page.message);
    show(_note, page.note);
    // The spoken line comes from the voice itself; without one the text is empty and the label is
    // hidden.
    show(_serif, page.voice.Map(&Voice::MessageText).GetOrElse(""));
    if (_voiceArea) _voiceArea->SetActive(page.voice.NonEmpty());
    if (_picture && page.picture) _picture->Show(*page.picture);
    if (!_thumbnail) return;
    const Reward reward = page.reward.GetOrElse(Reward());
    page.picture ? _thumbnail->Show(reward, *page.picture) : _thumbnail->Show(reward);
}

}  // namespace rosarium
