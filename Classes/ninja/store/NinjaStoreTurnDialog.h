#pragma once

#include "ninja/store/StoreRecords.h"
#include "ui/dialog/Dialog.h"

/// What "again" costs.
struct PriceOfAgain {
  int gold = 0, coin = 0;
};

/// Shows what the user has got, on a scroll that unrolls.
class NinjaStoreTurnDialog : public Dialog {
 public:
  /// "Again" asks for `count` draws, unless it has a function of its own.
  NinjaStoreTurnDialog(const DrawResult& result, int count, PriceOfAgain again = {})
      : result_(result), count_(count), again_(again) {}
  bool init() override;

  Widget::ClickHandler confirmCallback, againCallback;

 protected:
  /// What shows first.
  virtual void open() { unroll(); }
  void unroll();

 private:
  void addCards(Node* paper) const;
  void addButtons(Node* paper);

  const DrawResult result_;
  const int count_;
  const PriceOfAgain again_;
};

/// The same behind a seal, which has to break before the user can leave.
class NinjaStoreTurnFuwenDialog : public NinjaStoreTurnDialog {
 public:
  static NinjaStoreTurnFuwenDialog* create(const DrawResult& result, int count, PriceOfAgain again = {}) {
    return make<NinjaStoreTurnFuwenDialog>(result, count, again);
  }
  using NinjaStoreTurnDialog::NinjaStoreTurnDialog;

 private:
  void open() override;
  void OpenShenzhi();

  Layout* seal_ = nullptr;
};
