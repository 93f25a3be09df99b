#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "foundations/Record.h"
#include "tutorial/TutorialPage.h"
#include "ui/Modal.h"

namespace rosarium {

// The overlay in which a guide explains something, page after page. It counts as seen once its last page
// shows.
class TutorialControllerBase : public Modal {
  public:
    using Type = FirstUse;
    using Fill = std::function<void(TutorialControllerBase&)>;

    static void Describe(Description& d);

    static bool ExistsSavedFlag(Type type) { return Tutorial::Of(type).IsExistPrefs(); }
    // Whether it will show; what it needs has been loaded then.
    static Routine<bool> Prefetch(Type type);
    // The same ahead, for the next opening.
    static Routine<> Prepare(Type type);
    // These go on when it has closed, or does not show. Forced, it shows though it was seen, and records
    // nothing.
    static Routine<> OpenModal(Type type) { return ForceOpenModal(type, false, {}); }
    static Routine<> ForceOpenModal(Type type, bool forceOpen, Fill fill);

    void Close() override;

  protected:
    bool OpensByItself() const override { return true; }

    // What the server gives for having seen it.
    struct Present {
        std::string key;
        std::string item_cd;
        int64_t BeforeAmount = 0;
        int64_t AfterAmount = 0;
        void Read(Fields& fields) {
            fields.Optional("key, item_cd, before, after", key, item_cd, BeforeAmount, AfterAmount);
        }
    };

    virtual void ShowModal();  // the present page
    virtual Routine<> LastModal();
    virtual void ShowPresent(const Present& present) {}

    void OnNextButton();
    void OnGuideVoiceButton();
    void OnPrinceAvatarVoiceButton();
    void Say(const std::string& sheet, const std::string& voiceId);
    int Page() const { return _nowPage; }
    bool IsLastPage() const { return _nowPage + 1 == int(_tutorial->emblems.size()); }

    static constexpr const char* AvatarVoiceID = "008";

    int _characterCode = 1;
    Ref<TutorialPage> _page;
    Ref<Button> _next;

  private:
    void Begin(Type type, bool isForceOpen);
    bool HasCharacter() const;

    const Tutorial* _tutorial = nullptr;
    int _nowPage = 0;
    bool _isForceOpen = false;
};

}  // namespace rosarium
