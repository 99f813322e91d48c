/*
 * Declares the menu through which the editor's commands are run; it keeps a reference to the
 * editor, which therefore has to outlive it.
 */
#pragma once

#include "ui/dialog/Dialog.h"

class ControllerEditor;

/// The editor's commands. Owned by the editor.
class PencilMenuDialog : public Dialog {
 public:
  explicit PencilMenuDialog(ControllerEditor& editor) : editor_(editor) {}
  bool init() override;

 private:
  void addCommand(const std::string& title, const std::string& icon, std::function<void()> run);
  void goOnTo(Dialog* next);
  void askToReset();
  void askToSave();

  ControllerEditor& editor_;
  Layout* bar_ = nullptr;
};
