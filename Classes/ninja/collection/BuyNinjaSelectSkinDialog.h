#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"
#include "ui/dialog/Dialog.h"

/// The skins of a ninja that are for sale.
class BuyNinjaSelectSkinDialog : public Dialog {
 public:
  /// The ninja outlives the dialog, and gets what is bought.
  BuyNinjaSelectSkinDialog(Node* parent, Ninja* ninja, int game) : Dialog(parent), ninja_(ninja), game_(game) {}
  bool init() override;
  void onEnter() override;

 private:
  Widget* addColumn(ListView* list, int skin);
  void offer(int id);

  Ninja* const ninja_;
  const int game_;
  int columns_ = 0;
};
