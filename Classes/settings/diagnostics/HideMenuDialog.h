#pragma once

#include "ui/Build.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

class HideMenuItem : public Tile {
 public:
  explicit HideMenuItem(std::string label) : label_(std::move(label)) {}
  bool init() override;

 private:
  const std::string label_;
};

/// The testers' menu.
class HideMenuDialog : public Dialog {
 public:
  static HideMenuDialog* create(Node* parent = nullptr) { return make<HideMenuDialog>(parent); }
  using Dialog::Dialog;
  bool init() override;

 private:
  HideMenuItem* addRow(const std::string& label, OnClick onClick = {});
  /// The menu closes after it.
  HideMenuItem* addExit(const std::string& label, std::function<void()> action);
  void addSwitch(const std::string& label, bool on, std::function<void(bool)> set);
  void addShockTest();

  ListView* list_ = nullptr;
};
