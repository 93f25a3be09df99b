/*
 * Turns the buttons of the help and settings menu into scene changes, web pages and a settings
 * dialog. Pages with a fixed folder go through OpenPage, which forms the address under the site
 * and passes it to Open; Open adds the localized title and the way back to this scene. The screen
 * holds no state, and its plan asks for no data.
 */
#include "core/Const.h"
#include "core/net/WWWClientConf.h"
#include "foundations/LanguageManager.h"
#include "home/SettingDialogController.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/services/BasicWebview.h"

namespace rosarium::home {
namespace {

class ConfigHelpController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ConfigHelpController, OpenSettingModal, GoTakeOverScene, GoContactUsScene,
                      GoMinoritysScene, GoSuggestionScene, GoBrowserPrivacyPolicy,
                      OpenBrowserAtOfficialSite));
        d.Has(MEMBERS(ConfigHelpController, GoHelpScene, GoTeamOfServiceScene, GoRMTNoticeScene,
                      GoSikinsessaiScene, GoTosakukenScene, GoCopyrightScene, GoLicenseScene, GoCreditScene));
    }

  private:
    ScreenPlan Plan() override { return ScreenPlan().Header("TITLE_CONFIGHELP", Back::None()).Footer(); }

    static const std::string& Site() { return WWWClientConf::Instance().webviewSiteUrl; }
    // Being static, it can be handed over as a callback that does not need this screen to exist
    // any more when back is pressed.
    static void ComeBackHere() { OpenScene("ConfigHelpScene"); }

    static void Open(std::string url, const char* title,
                     QVWebViewObject::From from = QVWebViewObject::From::Server) {
        // The title is translated here, so callers pass a key and not a finished text.
        BasicWebview::ChangeScene({.url = std::move(url),
                                   .title = Localize(title),
                                   .onPressBackButton = ComeBackHere,
                                   .from = from},
                                  false);
    }

    // The folder is one of the web-page site.
    static void OpenPage(const char* folder, const char* title) {
        // Nothing is put between site and folder, so the configured site has to end in a slash:
        // "help" adds "help/index.html" to it.
        Open(Site() + folder + "/index.html", title);
    }

    Routine<> OpenSettingModal() { co_await Ask<SettingDialogController>(); }
    void GoTakeOverScene() { OpenScene("TakeOverSettingScene"); }
    void GoContactUsScene() { BasicWebview::ChangeSceneToContactUS(ComeBackHere); }
    void GoSuggestionScene() { BasicWebview::ChangeSceneToSuggestion(ComeBackHere); }

    void GoHelpScene() { OpenPage("help", "HELP_MENU_TITLE_HELP"); }
    void GoTeamOfServiceScene() { OpenPage("team_of_service", "HELP_MENU_TITLE_TEAMOFSERVICE"); }
    void GoRMTNoticeScene() { OpenPage("rmt_notice", "TITLE_INFORMATION"); }
    // The folder forms the address, and its spelling differs from the method's name here and in
    // GoTosakukenScene; renaming one must not touch the other.
    void GoSikinsessaiScene() { OpenPage("sikinkessai", "HELP_MENU_TITLE_SIKINKESSAI"); }
    void GoTosakukenScene() { OpenPage("tyosakuken", "HELP_MENU_TITLE_TYOSAKUKEN"); }
    void GoCopyrightScene() { OpenPage("copyright", "HELP_MENU_TITLE_COPYRIGHT"); }
    void GoLicenseScene() { OpenPage("license", "HELP_MENU_TITLE_LICENSE"); }
    void GoCreditScene() { OpenPage("credit", "HELP_MENU_TITLE_CREDIT"); }

    void GoMinoritysScene() {
        // This address is complete in itself and not built on the site, so its origin is given as
        // Elsewhere instead of the default.
        Open(GetGame().Keep<Const::Services>().ContactusMinorityURL, "HELP_MENU_TITLE_CONTACTUS",
             QVWebViewObject::From::Elsewhere);
    }

    void GoBrowserPrivacyPolicy() {
        // The site goes into the translated text as an argument, so each language can lay out the
        // address in its own way.
        Open(Localize("PRIVACY_POLICY_URL", Site()), "HELP_MENU_TITLE_PRIVACYPOLICY");
    }

    void OpenBrowserAtOfficialSite() { BasicWebview::OpenInBrowser(Localize("OFFICIAL_SILE_URL", Site())); }
};
REGISTER_COMPONENT(ConfigHelpController);

}  // namespace
}  // namespace rosarium::home
