#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"
#include "ui/list/TableRow.h"

/// A region with its speed, to be ticked.
class DialogArenaServerItem : public TableRow {
 public:
  static DialogArenaServerItem* create(int region) { return make<DialogArenaServerItem>(region); }
  explicit DialogArenaServerItem(int region) : region(region) {}
  bool init() override;
  bool isTicked() const;

  const int region;

 private:
  CheckBoxItem* box_ = nullptr;
};

/// The regions in which the lobby may look for an opponent. Confirming stores the choice.
class ArenaServerDialog : public Dialog {
 public:
  /// With the game's candidates.
  static ArenaServerDialog* create(const ptc::gameentity& game);
  static ArenaServerDialog* create(std::vector<int> regions, const ptc::gameentity& game) {
    return make<ArenaServerDialog>(std::move(regions), game);
  }
  ArenaServerDialog(std::vector<int> regions, ptc::gameentity game)
      : regions_(std::move(regions)), game_(std::move(game)) {}
  bool init() override;

  /// Gets the ticked ones, at least one.
  void setOnServerSelectedArrayFunc(std::function<void(const std::vector<int>&)> function) {
    onSelected_ = std::move(function);
  }

 private:
  void confirm();
  void testAll();

  std::vector<int> regions_;
  const ptc::gameentity game_;
  std::vector<DialogArenaServerItem*> rows_;
  std::function<void(const std::vector<int>&)> onSelected_;
};
