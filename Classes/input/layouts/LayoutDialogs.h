#pragma once

#include "input/layouts/LayoutList.h"
#include "ui/dialog/Dialog.h"

/// Above all, until the screen on show ends. For what must outlive the controller, which a change of layout replaces.
void showForScreen(Dialog* dialog);
/// The editor stores its layout as the one in use, and ends. The user is told where it is kept.
void saveEditedLayout();

/// The stored layouts in a dialog.
class LayoutListDialog : public Dialog {
 protected:
  Layout* addList(float top, float height, std::function<void(const std::string&)> choose,
                  std::function<void()> chooseNew);
  /// Hides while the other one, which may be null, is open.
  void makeWayFor(Dialog* other);

  LayoutList* list_ = nullptr;
};

/// Manages them during a game, whose controller shows the ticked one meanwhile.
class CustomVGCGameDialog : public LayoutListDialog {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void select(const std::string& name);
  void askForName(bool rename);
  void askToDelete();
};

/// Where the edited layout is to go.
class CustomVGCSaveDialog : public LayoutListDialog {
 public:
  bool init() override;

 private:
  void askToOverwrite(const std::string& name);
  void askForName();
};
