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

/// Stays until the update's package has arrived, or can't.
class CheckUpdateProgressDialog : public Dialog {
 public:
  static CheckUpdateProgressDialog* create(Node* parent) { return make<CheckUpdateProgressDialog>(parent); }
  using Dialog::Dialog;
  bool init() override;
  void update(float seconds) override;

 private:
  void fail();

  ProcessWidget* bar_ = nullptr;
  bool wasRunning_ = false;
};
