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

void registerSettings() {
  screens::openAdvancedSettings = openScreen<AdvancedSetScene>;
  screens::openFeedback = openScreen<AdviseScene>;
  screens::openAgreement = openScreen<AgreementScene>;
  screens::openFAQ = [](const std::string& parameters) { openScreen<FAQScene>(parameters); };
  screens::openAwardRules = [](const std::string& url) { openScreen<AwardRuleScene>(url); };
  screens::openFluxerTest = [] { openScreen<FluxerTestScene>(); };
  screens::replaceWithCheckUpdate = [] { Director::getInstance().replaceScene(make<CheckUpdateScene>()); };
  screens::showHideMenu = [] { HideMenuDialog::create()->show(); };

  NumberedActions& actions = clientActions();
  actions.addScreen<AdvancedSetScene>(13);
  actions.addScreen<AdviseScene>(14);
  actions.add(15, [](const std::string& parameters) { openScreen<FAQScene>(parameters); });
  actions.addScreen<CheckUpdateScene>(30);
  actions.addScreen<AboutUSScene>(31);
  actions.addScreen<AgreementScene>(32);
  actions.add<ActionParams>(35,
                            [](const auto& file) { openScreen<DownLoadApkScene>(file.get_url(), file.get_desc()); });
}
