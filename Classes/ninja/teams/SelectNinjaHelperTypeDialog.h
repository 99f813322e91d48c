#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

/// The card of a helper's type: 0 attack, 1 defence, 2 balance.
class SelectNinjaHelperTypeDialogItem : public Tile {
 public:
  static SelectNinjaHelperTypeDialogItem* create(int type) { return make<SelectNinjaHelperTypeDialogItem>(type); }
  explicit SelectNinjaHelperTypeDialogItem(int type) : type_(type) {}
  bool init() override;
  void setSelected(bool selected) { mark_->setVisible(selected); }

 private:
  const int type_;
  ImageView* mark_ = nullptr;
};

/// Asks how a helper is to fight.
class SelectNinjaHelperTypeDialog : public Dialog {
 public:
  static SelectNinjaHelperTypeDialog* create(Node* parent, const Ninja& helper) {
    return make<SelectNinjaHelperTypeDialog>(parent, helper);
  }
  SelectNinjaHelperTypeDialog(Node* parent, Ninja helper) : Dialog(parent), helper_(std::move(helper)) {}
  bool init() override;

  /// Gets the helper with its type. The dialog stays open unless the function dismisses it.
  void setOnConfirm(std::function<void(const Ninja&)> confirm) { onConfirm_ = std::move(confirm); }

 private:
  void select(int type);

  Ninja helper_;
  std::function<void(const Ninja&)> onConfirm_;
  std::vector<SelectNinjaHelperTypeDialogItem*> cards_;
  RichText* tip_ = nullptr;
};
