#pragma once

#include "protocol/WebProtocol6.h"
#include "ui/dialog/BigDialog.h"

/// Picks the built-in look or one of the user's skins, or leads to the shop.
class SkinDialog : public BigDialog {
 public:
  /// Gets a skin without an id when none was picked.
  using OnSave = std::function<void(const ptc::skin& picked)>;

  SkinDialog(std::vector<ptc::skin> skins, std::string current, std::string saveTitle, OnSave onSave)
      : skins_(std::move(skins)),
        current_(std::move(current)),
        saveTitle_(std::move(saveTitle)),
        onSave_(std::move(onSave)) {}
  bool init() override;

 private:
  void addRow(const ptc::skin& skin, bool ticked);

  const std::vector<ptc::skin> skins_;
  const std::string current_, saveTitle_;
  const OnSave onSave_;
  ptc::skin chosen_;
  ListView* list_ = nullptr;
};
