#pragma once

#include "core/events/Input.h"
#include "input/virtual/ControllerLayout.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/dialog/DialogMessage.h"

class ProgressBar;

/// All settings of the on-screen controller. The opacity shows at once, the others when they are confirmed.
class moreSettingDialog : public BigDialogMessage {
 public:
  enum class Entrance { pencilMenu, game };

  moreSettingDialog(const WidgetControlParameter& settings, Entrance entrance)
      : settings_(settings), entrance_(entrance) {}
  bool init() override;

 private:
  Layout* addRow();
  void addLayoutRow();
  void addHeading(const std::string& title, const std::string& hint);
  ProgressBar* addSlider(float percent, std::function<void(float)> moved);
  /// The value is 0 for the left choice and 1 for the right one.
  void addChoices(const std::string& left, const std::string& right, int& value);
  void confirm();

  const WidgetControlParameter settings_;
  const Entrance entrance_;
  ListView* list_ = nullptr;
  StickModes modes_{settings_.isTouchMode, settings_.isMovable};
  float sensitivity_ = (settings_.sensitivity - 1) * 100;
  bool confirmed_ = false;
};

class SensitivityDialog : public DialogMessage {
 public:
  explicit SensitivityDialog(const WidgetControlParameter& settings) : percent_((settings.sensitivity - 1) * 100) {}
  bool init() override;

 private:
  float percent_;
};

/// Explains the right stick's touch mode.
class TouchModeTipDialog : public DialogMessage {
 public:
  static TouchModeTipDialog* create() { return make<TouchModeTipDialog>(); }
  bool init() override;
};

/// Proposes it.
class ForceTouchModeTipDialog : public DialogMessage {
 public:
  static ForceTouchModeTipDialog* create() { return make<ForceTouchModeTipDialog>(); }
  bool init() override;
};
