#pragma once

#include "pay/records/PayHistory.h"

/// Records of one kind in a table, page by page.
class PayHistoryBaseLayer : public Layout {
 public:
  /// `tab` is the one that shows this kind.
  PayHistoryBaseLayer(const HistoryKind& kind, Widget* tab) : kind_(kind), tab_(tab) {}
  bool init() override;

  /// Gives the focus to the button for the next page, as soon as there are records.
  void enter();

 private:
  void LoadData(int page);
  void showPage(const HistoryPage* page);

  const HistoryKind& kind_;
  Widget* const tab_;
  int page_ = 1, pageCount_ = 1;
  bool wantsFocus_ = false;
  Layout* content_ = nullptr;
  Layout* rows_ = nullptr;
  Layout* emptyHint_ = nullptr;
  Node* loading_ = nullptr;
  Text* pageText_ = nullptr;
  Button *previous_ = nullptr, *next_ = nullptr;
};
