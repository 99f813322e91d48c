#pragma once

// The table of what the user can set, apart from widgets.

#include <map>

#include "core/Base.h"

struct Setting {
  std::string title, description;
  std::vector<std::string> options;
  int shown = 0;
  std::function<void(int option)> store = nullptr;
  /// Under which a change is reported; empty for none.
  std::string key = "";
  /// The option that "reset all" chooses. For a switch 0 is "on".
  int reset = 0;
  /// The last option is for members: the user who isn't one is offered this instead.
  std::function<void()> offerMembership = nullptr;
  /// Asked at each turn: the offer may have been taken since the row was built.
  std::function<bool()> isMember = nullptr;
  /// For a row that does something, and has no options to choose from.
  std::function<void()> act = nullptr;
};

struct SettingsPanel {
  std::string title;
  std::vector<Setting> rows;
};

/// As they stand now. The questions that rows ask belong to the owner.
std::vector<SettingsPanel> settingsPanels(Node* owner, std::function<void()> resetAll);

using OptionLabels = std::map<std::string, std::string>;
/// "key=option-key=option" of those that differ.
std::string changeReport(const OptionLabels& initial, const OptionLabels& chosen);
