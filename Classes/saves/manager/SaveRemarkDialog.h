/*
 * The dialog for a save's remark. It works on a copy, which changes only when the service agrees.
 */
#pragma once

#include "saves/SaveRules.h"
#include "ui/dialog/Dialog.h"

class SaveRemarkDialog : public Dialog {
 public:
  static SaveRemarkDialog* create(const Save& save) { return make<SaveRemarkDialog>(save); }
  explicit SaveRemarkDialog(const Save& save) : save_(save) {}
  bool init() override;

 private:
  void submit(const std::string& remark);

  Save save_;
};
