#pragma once

#include "input/virtual/VirtualGameController.h"

class FuncationalControl;
class GameControllerButton;

/// The controller's edit mode: its widgets are selected, dragged, pinched, and dropped in the bin.
class ControllerEditor : public Node {
 public:
  ControllerEditor(VirtualGameController& controller, std::vector<LayoutItem> buttons)
      : controller_(controller), buttonItems_(std::move(buttons)) {}
  bool init() override;
  void update(float) override;

  VirtualGameController& controller() const { return controller_; }
  /// Whose edits these are. The list may come anew without it, and another layout into use.
  std::string layoutName() const;
  /// Null unless the user has hidden a widget of this name.
  GameControlWidgetState* findHidden(const std::string& name) const;
  bool hasHidden() const;
  /// In the middle of the screen, in its usual size, and selected.
  void restore(const std::string& name);
  void openMenu();
  /// Asks whether to drop the changes; `agreed` runs before they go.
  void askToCancel(std::function<void()> agreed = {});

 private:
  void addButtons();
  void listenToEvents();
  void begin();
  void end();
  void select(GameControlWidgetState* widget);
  void move(Point center);
  void scale(float step);
  void drop();
  void showBin(bool show);
  bool isAboveBin() const;
  void resetToDefault();
  void resetToStored();

  VirtualGameController& controller_;
  const std::vector<LayoutItem> buttonItems_;
  std::string layoutName_;
  bool isNew_ = false;  // the list had no such layout when the edits began
  std::vector<GameControllerButton*> buttons_;
  FuncationalControl* frame_ = nullptr;
  GameControlWidgetState* selected_ = nullptr;
  VirtualGameController::Widgets touched_;  // since the last frame
  bool choosing_ = false;                   // the first finger has just landed; those that follow choose nothing
  bool binShows_ = false;
};
