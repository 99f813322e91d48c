#pragma once

#include "ui/Build.h"

class Dialog;
class ProcessWidget;

/// What the dialogs of the speed tests show.
class SpeedTestPanel : public Layout {
 public:
  static constexpr Size size{1100, 735};

  bool init() override;
  void setTitle(const std::string& title);
  virtual void setFirstLine(const std::string& text);
};

/// A test under way.
class SpeedTestDialogContent : public SpeedTestPanel {
 public:
  static SpeedTestDialogContent* create() { return make<SpeedTestDialogContent>(); }
  bool init() override;

  void setFirstLine(const std::string& text) override;
  void setSecondLine(const std::string& text);
  void setStatus(const std::string& text) { status_->setString(text); }
  void setPercent(float fraction);

 private:
  Text* status_ = nullptr;
  ProcessWidget* bar_ = nullptr;
};

class SpeedTestDialogSuccess : public SpeedTestPanel {
 public:
  static SpeedTestDialogSuccess* create() { return make<SpeedTestDialogSuccess>(); }
  bool init() override;

  void setPing(int ping);
  void setBindwidth(int kbps);
  void GonePingBindWidth() { figures_->setVisible(false); }

 private:
  void addFigure(const std::string& text, const std::string& unit, float x);

  Node* figures_ = nullptr;
};

class SpeedTestDialogFailure : public SpeedTestPanel {
 public:
  static SpeedTestDialogFailure* create() { return make<SpeedTestDialogFailure>(); }
  bool init() override;
};

/// Shows the panel above all screens, in a dialog that only its answers close.
Dialog* showSpeedResult(SpeedTestPanel* panel, const std::string& title, const std::string& firstLine);
/// A button at the foot of such a dialog that closes it and then acts. The last one that asks has the focus.
Button* addAnswer(Dialog* result, const std::string& title, const Place& place, std::function<void()> action,
                  bool focused = false);
/// With the way to the help page.
void showSpeedFailure(const std::string& title, const std::string& firstLine);
