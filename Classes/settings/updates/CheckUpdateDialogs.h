#pragma once

#include "ui/dialog/Dialog.h"

class ProcessWidget;

/// What is new in a version.
class CheckUpdateInfoDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;
  void setVersionInfo(const std::string& notes);

 private:
  Text* notes_ = nullptr;
};

/// Stays until the update's package has arrived. When it can't arrive the user may have `retry` run.
class CheckUpdateProgressDialog : public Dialog {
 public:
  CheckUpdateProgressDialog(Node* parent, std::function<void()> retry) : Dialog(parent), retry_(std::move(retry)) {}
  bool init() override;
  void update(float seconds) override;

 private:
  void fail();

  const std::function<void()> retry_;
  ProcessWidget* bar_ = nullptr;
};
