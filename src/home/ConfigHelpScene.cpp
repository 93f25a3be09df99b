#include "core/Const.h"
#include "core/net/WWWClientConf.h"
#include "foundations/LanguageManager.h"
#include "home/SettingDialogController.h"
#include "platform/Platform.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/services/BasicWebview.h"

namespace rosarium::home {
namespace {

class ConfigHelpScene : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ConfigHelpScene, OpenSettingModal, GoTakeOverScene, GoPage, GoContactUsScene,
                      GoMinoritysScene, GoSuggestionScene, GoBrowserPrivacyPolicy,
                      OpenBrowserAtOfficialSite));
    }

  private:
    struct Page {
        std::string_view folder;  // on the web-page site
        const char* title;
    };
    static constexpr Page pages[] = {{"help", "HELP_MENU_TITLE_HELP"},
                                     {"team_of_service", "HELP_MENU_TITLE_TEAMOFSERVICE"},
                                     {"rmt_notice", "TITLE_INFORMATION"},
                                     {"sikinkessai", "HELP_MENU_TITLE_SIKINKESSAI"},
                                     {"tyosakuken", "HELP_MENU_TITLE_TYOSAKUKEN"},
                                     {"copyright", "HELP_MENU_TITLE_COPYRIGHT"},
                                     {"license", "HELP_MENU_TITLE_LICENSE"},
                                     {"credit", "HELP_MENU_TITLE_CREDIT"}};

    ScreenPlan Plan() override { return ScreenPlan().Header("TITLE_CONFIGHELP", Back::None()).Footer(); }

    static const std::string& Site() { return WWWClientConf::Instance().webviewSiteUrl; }
    static void ComeBackHere() { OpenScene("ConfigHelpScene"); }

    static void Open(std::string url, const char* title,
                     QVWebViewObject::From from = QVWebViewObject::From::Server) {
        BasicWebview::Open({.url = std::move(url),
                            .title = Localize(title),
                            .onPressBackButton = ComeBackHere,
                            .from = from},
                           false);
    }

    Routine<> OpenSettingModal() { co_await Ask<SettingDialogController>(); }
    void GoTakeOverScene() { OpenScene("TakeOverSettingScene"); }
    void GoContactUsScene() { BasicWebview::OpenContactUS(ComeBackHere); }
    void GoSuggestionScene() { BasicWebview::OpenSuggestion(ComeBackHere); }

    void GoPage(const std::string& folder) {
        auto page = FirstOption(pages, [&](const Page& known) { return known.folder == folder; });
        Open(Site() + folder + "/index.html", page.Get().title);
    }

    void GoMinoritysScene() {
        Open(GetGame().Keep<Const::Services>().ContactusMinorityURL, "HELP_MENU_TITLE_CONTACTUS",
             QVWebViewObject::From::Elsewhere);
    }

    void GoBrowserPrivacyPolicy() {
        Open(Localize("PRIVACY_POLICY_URL", Site()), "HELP_MENU_TITLE_PRIVACYPOLICY");
    }

    void OpenBrowserAtOfficialSite() {
        GetGame().Keep<Platform>().device->OpenInBrowser(Localize("OFFICIAL_SILE_URL", Site()));
    }
};
REGISTER_COMPONENT(ConfigHelpScene);

}  // namespace
}  // namespace rosarium::home
