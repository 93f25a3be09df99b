#include <regex>
#include <sstream>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "engine/base/ParseColor.h"
#include "engine/input/TextField.h"
#include "engine/input/Toggle.h"
#include "events/shell/RouteCharaView.h"
#include "events/state/EventFiles.h"
#include "events/state/EventStyle.h"
#include "events/state/ScenarioEvent.h"
#include "ui/Screen.h"

namespace rosarium::devtools {
namespace {

// An event's colours, logo and partners, changing as their values are typed. A value that is none yet, being
// half typed, changes nothing.
class EventStyleTest : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventStyleTest, _routeCharaView, _bandBG, _bandText, _bannerText, _logo, _logoEpilog));
        d.Has(MEMBERS(EventStyleTest, _isCollectEvent, _baseNo01, _faceType01, _baseNo02, _faceType02));
        d.Has(MEMBERS(EventStyleTest, _bandColor, _bandFontColor, _bannerFontColor, _colorDodge, _logoTrans,
                      _logoEpilogTrans));
    }

  private:
    using View = ScenarioEventRouteCharaView;

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureScenarioevent)
            .Masters<ScenarioEvent>()
            .Header("イベントスタイル", Back::To("DebugScene"), false);
    }

    void Build(const Replies&) override {
        if (const auto& events = Masters::All<ScenarioEvent>(); !events.empty()) {
            for (auto& logo : {_logo, _logoEpilog}) EventFiles(events.front()).Show(*logo, "common/logo.png");
        }
        Bind(*_bandColor, "#000000", [this](Color color) { _bandBG->SetColor(color); });
        Bind(*_bandFontColor, "#FFFFFF", [this](Color color) { _bandText->SetColor(color); });
        Bind(*_bannerFontColor, "#FFFFFF", [this](Color color) { _bannerText->SetColor(color); });
        Bind(*_colorDodge, "#000000",
             [this](Color color) { _routeCharaView->SetColorDodge(_dodge = color); });
        Bind(*_logoTrans, _logo->GetNode());
        Bind(*_logoEpilogTrans, _logoEpilog->GetNode());

        _baseNo01->SetText("1_sorei_court_front");
        for (auto& face : {_faceType01, _faceType02}) face->SetText("no");
        for (auto& field : {_baseNo01, _faceType01, _baseNo02, _faceType02})
            field->onEnd.Subscribe(*this, [this](auto&) { ReloadCharas(); });
        _isCollectEvent->onChanged.Subscribe(*this, [this](bool) { ReloadCharas(); });
        ReloadCharas();
    }

    void Bind(TextField& field, const char* first, std::function<void(Color)> paint) {
        field.SetText(first);
        field.onChanged.Subscribe(*this, [paint](const std::string& text) {
            if (auto color = ParseColor(text)) paint(*color);
        });
    }

    void Bind(TextField& field, Node& logo) {
        Vector2 pos = logo.AnchoredPosition(), size = logo.SizeDelta();
        field.SetText(fmt::format("{} {} {} {}", pos.x, pos.y, size.x, size.y));
        field.onChanged.Subscribe(*this, [&logo](const std::string& text) {
            EventStyle::Logo::Trans typed;
            if (!(std::istringstream(text) >> typed.pos.x >> typed.pos.y >> typed.size.x >> typed.size.y))
                return;
            logo.SetAnchoredPosition(typed.pos);
            logo.SetSizeDelta(typed.size);
        });
    }

    void ReloadCharas() {
        _loading.Stop();
        _loading = StartRoutine(LoadRouteChara());
    }

    Routine<> LoadRouteChara() {
        static const std::regex fourParts("[0-9]+(_[0-9a-z]+){3}");
        std::vector<View::RouteChara> charas{{_baseNo01->Text(), _faceType01->Text()},
                                             {_baseNo02->Text(), _faceType02->Text()}};
        std::erase_if(charas, [](auto& chara) {
            return !std::regex_match(chara.baseNo, fourParts) || chara.faceType.empty();
        });
        _routeCharaView->Clear();
        if (!co_await _routeCharaView->Prepare()) co_return;
        auto layout = _isCollectEvent->IsOn() ? View::Layout::CollectMypage : View::Layout::Route;
        co_await _routeCharaView->CreateChara(std::move(charas), _dodge, layout);
    }

    Color _dodge = Color::Hex(0x000000);
    RoutineHandle _loading;

    Ref<View> _routeCharaView;
    Ref<Graphic> _bandBG;
    Ref<Label> _bandText, _bannerText;
    Ref<Picture> _logo, _logoEpilog;

    Ref<Toggle> _isCollectEvent;
    Ref<TextField> _baseNo01, _faceType01, _baseNo02, _faceType02;
    Ref<TextField> _bandColor, _bandFontColor, _bannerFontColor, _colorDodge, _logoTrans, _logoEpilogTrans;
};
REGISTER_COMPONENT(EventStyleTest);

}  // namespace
}  // namespace rosarium::devtools
