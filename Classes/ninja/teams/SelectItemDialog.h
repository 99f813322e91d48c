#pragma once

// Choosing a playground or a substitute, which may have to be bought first.

#include "core/Base.h"
#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

/// An item's picture and name, and how long it is owned or what it costs.
template <class Item>
class ItemTile : public Tile {
 public:
  explicit ItemTile(Item item) : item_(std::move(item)) {}
  bool init() override;
  const Item& getData() const { return item_; }

 private:
  void addStatus(Node* bar);

  const Item item_;
};

template <class Item>
class SelectItemDialog : public Dialog {
 public:
  /// List and configuration outlive the dialog.
  SelectItemDialog(Node* parent, std::vector<Item>* items, ptc::NinjaTeamConfig* config)
      : Dialog(parent), items_(items), config_(config) {}
  bool init() override;

 private:
  void setListviewData();
  void choose(const Item& item);
  void offer(const Item& item);

  std::vector<Item>* const items_;
  ptc::NinjaTeamConfig* const config_;
  ListView* list_ = nullptr;
};

using NinjaPlaygroudDialogItem = ItemTile<ptc::NinjaPlaygroud>;
using NinjaPlaygroudDialogSubstituteItem = ItemTile<ptc::NinjaSub>;
using SelectPlaygroudDialog = SelectItemDialog<ptc::NinjaPlaygroud>;
using SelectSubstituteDialog = SelectItemDialog<ptc::NinjaSub>;
