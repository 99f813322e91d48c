#pragma once

#include "core/Base.h"

class LoadState;

struct HistoryColumn {
  const char* title;  ///< key of a text
  float x, width;
};

/// One page of records, each as the texts of its columns.
struct HistoryPage {
  static constexpr int rows = 12;

  int page = 1, pageCount = 1;
  std::vector<std::vector<std::string>> records;
};

/// Records of one kind in a table, page by page.
class PayHistoryBaseLayer : public Layout {
 public:
  bool init() override;

  /// Gives the focus to the button for the next page, as soon as there are records.
  void enter();
  void showPage(const HistoryPage& page);

 protected:
  /// `tab` is the one that shows this kind. The last column is the time.
  PayHistoryBaseLayer(Widget* tab, std::vector<HistoryColumn> columns) : columns_(std::move(columns)), tab_(tab) {}
  /// Ends in showPage(), unless it fails.
  virtual void ask(int page) = 0;

 private:
  void LoadData(int page);

  const std::vector<HistoryColumn> columns_;
  Widget* const tab_;
  int page_ = 1, pageCount_ = 1;
  bool hasArrived_ = false, wantsFocus_ = false;
  Layout* content_ = nullptr;
  Layout* rows_ = nullptr;
  LoadState* emptyHint_ = nullptr;
  Text* pageText_ = nullptr;
  Button *previous_ = nullptr, *next_ = nullptr;
};
