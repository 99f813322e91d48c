#include "settings/options/AdvancedSetLayer.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "settings/options/AdvSetTypeLayer.h"
#include "ui/controls/CHorizRollLayer.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"

bool AdvancedSetLayer::init() {
  if (!Layer::init()) return false;
  addScreenTitle(this, tr("advancedset_lab"));
  addUsualHints(this);

  auto* list = add(this, ListView::create(), {960, 125, anchor::bottom, {1470, 807}});
  for (const SettingsPanel& panel : stored())
    panels_.push_back(add(list, AdvSetTypeLayer::create(panel.title, makeRows(panel)), {}));
  addLayout(list, {0, 0, {}, {5, 10}});
  FocusManager::ChangeFocus(panels_.front()->getRow(0));
  return true;
}

/// Some of them can be changed in a game, which may have lain above.
void AdvancedSetLayer::onEnter() {
  Layer::onEnter();
  if (!std::exchange(entered_, true)) return;
  const std::vector<SettingsPanel> panels = stored();
  for (size_t i = 0; i < panels.size(); ++i) panels_[i]->follow(makeRows(panels[i]));
}

std::vector<SettingsPanel> AdvancedSetLayer::stored() {
  return settingsPanels(this, [this] { resetAll(); });
}

std::vector<AdvSetEntity> AdvancedSetLayer::makeRows(const SettingsPanel& panel) {
  std::vector<AdvSetEntity> rows;
  for (const Setting& setting : panel.rows) rows.push_back(makeRow(setting));
  return rows;
}

AdvSetEntity AdvancedSetLayer::makeRow(const Setting& setting) {
  AdvSetEntity row(setting.title, setting.description, setting.options);
  if (setting.act) {
    row.addClickEventListener([act = setting.act](Widget*) { act(); });
    return row;
  }
  row.setDefaultPage(setting.shown);
  row.setDefaultSetPostion(setting.reset);
  if (!setting.key.empty()) initial_.try_emplace(setting.key, setting.options[setting.shown]);
  row.setPageChangeCallback([this, setting](int option, CHorizRollLayer* roller) {
    if (setting.isMember && !setting.isMember() && option + 1 == std::ssize(setting.options)) {
      roller->setPagePostion(option - 1);
      return setting.offerMembership();
    }
    setting.store(option);
    if (!setting.key.empty()) chosen_[setting.key] = setting.options[option];
  });
  return row;
}

void AdvancedSetLayer::resetAll() {
  for (AdvSetTypeLayer* panel : panels_) panel->reloadDisplay();
  NorvaAnalytics(142);
}

void AdvancedSetLayer::onExit() {
  Layer::onExit();
  const auto& stack = Director::getInstance().getSceneStack();
  if (std::ranges::count(stack, getParent(), &RefPtr<NorvaVirtualScene>::get) > 0) return;  // only covered
  if (const std::string report = changeReport(initial_, chosen_); !report.empty()) NorvaAnalytics(134, report);
}
