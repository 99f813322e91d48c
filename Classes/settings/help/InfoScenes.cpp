#include "settings/help/InfoScenes.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"
#include "settings/InfoFrame.h"
#include "settings/help/PagedWebView.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool DocumentScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, title_);
  add(this, make<PagedWebView>(), {960, 525, anchor::center, {1700, 820}})->loadURL(url_);
  addHintBar(this, {BUTTON_B});
  return true;
}

AgreementScene::AgreementScene() : DocumentScene(tr("agreement_title"), Global::getBuildSetting("AgreementURL")) {}

AwardRuleScene::AwardRuleScene(const std::string& url) : DocumentScene(tr("award_rule_scene_title"), url) {}

bool AboutUSScene::init() {
  if (!NorvaScene::init()) return false;
  addInfoFrame(this, tr("aboutus_title"),
               HideTaoBaoCode() ? "image/vemuro_aboutus_content.png" : "image/aboutus_content.png");
  addText(this, Global::getVersionName(), 40, {1357, 840}, colors::green);
  FocusManager::ChangeFocus(addButton(this,
                                      {"image/aboutus_agreement_normal.png", "image/aboutus_agreement_press.png", ""},
                                      "", {960, 540}, [] { openScreen<AgreementScene>(); }));
  NorvaAnalytics(46);
  return true;
}
