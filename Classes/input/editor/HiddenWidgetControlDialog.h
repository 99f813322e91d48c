#pragma once

#include "ui/dialog/Dialog.h"

class ControllerEditor;

/// A board of all widgets, from which the user takes hidden ones back. Owned by the editor.
class HiddenWidgetControlDialog : public Dialog {
 public:
  explicit HiddenWidgetControlDialog(ControllerEditor& editor) : editor_(editor) {}
  bool init() override;

 private:
  ControllerEditor& editor_;
};
