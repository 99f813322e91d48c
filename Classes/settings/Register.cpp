#include "settings/Register.h"

#include "core/entries/Settings.h"
#include "core/screen/GoAnyWhere.h"
#include "settings/diagnostics/FluxerTestScene.h"
#include "settings/diagnostics/HideMenuDialog.h"
#include "settings/help/AdviseScene.h"
#include "settings/help/FAQScene.h"
#include "settings/help/InfoScenes.h"
#include "settings/options/AdvancedSetScene.h"
#include "settings/updates/CheckUpdateScene.h"
#include "settings/updates/DownLoadApkScene.h"

template <class Screen>
static void addScreen(int action, Entry<void()>& entry, const std::string& place = NumberedActions::caller()) {
  entry = [] { openScreen<Screen>(); };
  clientActions().add(
      action, [](const std::string&) { openScreen<Screen>(); }, nullptr, place);
}

void registerSettings() {
  addScreen<AdvancedSetScene>(13, screens::openAdvancedSettings);
  addScreen<AdviseScene>(14, screens::openFeedback);
  addScreen<CheckUpdateScene>(30, screens::openCheckUpdate);
  addScreen<AboutUSScene>(31, screens::openAbout);
  addScreen<AgreementScene>(32, screens::openAgreement);
  screens::openFAQ = [](const std::string& parameters) { openScreen<FAQScene>(parameters); };
  screens::openAwardRules = [](const std::string& url) { openScreen<AwardRuleScene>(url); };
  screens::openApkDownload = [](const std::string& url, const std::string& text) {
    openScreen<DownLoadApkScene>(url, text);
  };
  screens::openFluxerTest = [] { openScreen<FluxerTestScene>(); };
  screens::replaceWithCheckUpdate = [] { Director::getInstance().replaceScene(make<CheckUpdateScene>()); };
  screens::showHideMenu = [] { HideMenuDialog::create()->show(); };

  clientActions().add(15, [](const std::string& parameters) { screens::openFAQ(parameters); });
  clientActions().add<ActionParams>(
      35, [](const ActionParams& file) { screens::openApkDownload(file.get_url(), file.get_desc()); });
}
