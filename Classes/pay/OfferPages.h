#pragma once

#include "ui/Build.h"

class Tabs;

/// A cell is an offer, or holds one as its first child.
Widget* offerIn(Widget* cell);
/// A row of cells that scrolls sideways once it is wider than `mostWidth`.
ListView* addOfferRow(Node* parent, const std::vector<Widget*>& cells, float mostWidth, const Place& place);

/// The tabs of a dialog that sells, each above a row of offers. Tabs, fingers, triggers and the focus turn the pages:
/// from the end of one row it goes on in the next.
class OfferPages : public Layout {
 public:
  /// `view` is where the rows lie in the dialog's panel.
  static OfferPages* create(const Place& view) { return make<OfferPages>(view); }
  explicit OfferPages(const Place& view) : view_(view) {}
  bool init() override;

  /// With one cell at least.
  void addPage(const std::string& title, const std::vector<Widget*>& cells);
  /// After the last page: puts the tabs in place and shows the first.
  void finish();

  /// Hears of every page that comes.
  void setOnTurn(std::function<void(int page)> onTurn) { onTurn_ = std::move(onTurn); }
  /// Whether a click on a tab takes the focus to its first offer. It stays on the tab unless set.
  void setTabsLeadIn(bool leadIn) { tabsLeadIn_ = leadIn; }
  int getPageCount() const { return static_cast<int>(pages_.size()); }
  void focusTab(int page);
  const std::vector<Widget*>& offersOf(int page) const { return pages_.at(page).offers; }

 private:
  void turned(int page, bool entered);
  void trigger(int step);

  struct Page {
    ImageView* underline;
    std::vector<Widget*> offers;
    Node* row;
  };
  const Place view_;
  std::vector<Page> pages_;
  PageView* pageView_ = nullptr;
  Tabs* tabs_ = nullptr;
  std::function<void(int)> onTurn_;
  bool tabsLeadIn_ = false;
};
