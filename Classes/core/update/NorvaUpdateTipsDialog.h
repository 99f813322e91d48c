#pragma once

#include "ui/dialog/Dialog.h"

/// Tells of a newer client and what is new in it. A forced one can only be taken, or the client ended.
class NorvaUpdateTipsDialog : public Dialog {
 public:
  static NorvaUpdateTipsDialog* create(Node* parent) { return make<NorvaUpdateTipsDialog>(parent); }
  using Dialog::Dialog;
  bool init() override;
  void onEnter() override;

  /// Takes the few HTML marks out that the service writes.
  void setVersionInfo(const std::string& notes);

 private:
  void refuse();
  void accept();

  Text* notes_ = nullptr;
  Button* refuse_ = nullptr;
  Button* accept_ = nullptr;
  bool forced_ = false;
  bool market_ = false;
};
