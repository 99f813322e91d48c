/*
 * Makes the settings screens reachable without other code having to include them. The hooks in
 * screens are for direct calls; the numbered actions pair a number and a label with a screen, some
 * with declared parameters. A hook can only be used after this has run.
 */
#include "settings/Register.h"

#include "core/entries/Settings.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "net/http/Address.h"
#include "settings/diagnostics/FluxerTestScene.h"
#include "settings/diagnostics/HideMenuDialog.h"
#include "settings/help/AdviseScene.h"
#include "settings/help/FAQScene.h"
#include "settings/help/InfoScenes.h"
#include "settings/options/AdvancedSetScene.h"
#include "settings/updates/CheckUpdateScene.h"
#include "settings/updates/DownLoadApkScene.h"

void registerSettings() {
  screens::openAdvancedSettings = openScreen<AdvancedSetScene>;
  screens::openFeedback = openScreen<AdviseScene>;
  screens::openAgreement = openScreen<AgreementScene>;
  screens::openFAQ = [](const std::string& parameters) { openScreen<FAQScene>(parameters); };
  screens::openAwardRules = [](const std::string& url) { openScreen<AwardRuleScene>(url); };
  screens::openFluxerTest = [] { openScreen<FluxerTestScene>(); };
  // Takes the place of the running scene, where action 30 opens the same screen with addScreen.
  screens::replaceWithCheckUpdate = [] { Director::getInstance().replaceScene(make<CheckUpdateScene>()); };
  screens::showHideMenu = [] { HideMenuDialog::create()->show(); };

  NumberedActions& actions = clientActions();
  actions.addScreen<AdvancedSetScene>({13, "settings"});
  actions.addScreen<AdviseScene>({14, "feedback"});
  // The screen receives the parameters as one string, just as through openFAQ.
  actions.add({15, "questions", {takes::number("sub_id").notFromPages()}},
              [](const std::string& parameters) { openScreen<FAQScene>(parameters); });
  actions.addScreen<CheckUpdateScene>({30, "update"});
  actions.addScreen<AboutUSScene>({31, "about"});
  actions.addScreen<AgreementScene>({32, "agreement"});
  // The first function opens the download; the second words the question about it, naming the
  // server taken from the url and the description.
  actions.add<ActionParams>(
      {35, "install an app", {takes::text("url"), takes::text("desc")}, Risk::installs},
      [](const ActionParams& app) { openScreen<DownLoadApkScene>(app.get_url(), app.get_desc()); },
      [](const ActionParams& app) {
        return sf(tr("page_asks_install"), shownServerOf(app.get_url()), app.get_desc());
      });
}
