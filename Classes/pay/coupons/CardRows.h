#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"
#include "ui/list/PagedGrid.h"

class AnyImageView;

/// A card of the user's in a list, with its picture on the left.
class CardRow : public Tile {
 public:
  /// So much of the focus frame lies around it.
  static constexpr float frameMargin = 33;

 protected:
  void build(Size size, float pictureWidth);
  /// One that is spent is grey.
  void showCard(const ptc::CardTickEntity& card, const std::string& picture, bool spent);

 private:
  AnyImageView* picture_ = nullptr;
  AnyImageView* greyPicture_ = nullptr;
  ImageView* newMark_ = nullptr;
};

/// The list of such cards beside a column of tabs.
class CardList : public PagedGrid {
 public:
  bool init() override;
  /// The tab that shows these cards lies left of them for the focus.
  void setList(std::vector<ptc::CardTickEntity> cards, Widget* tab);

 protected:
  template <class Row>
  using Fill = std::function<void(Row*, const ptc::CardTickEntity&)>;

  template <class Row>
  CardList(float rowHeight, Fill<Row> fill);

 private:
  std::vector<ptc::CardTickEntity> cards_;
};

/// Coupons. A click uses one.
struct CardTickLayout : CardList {
  explicit CardTickLayout(Node* screen);
};

/// Point cards, which have a button for that.
struct CardPointLayout : CardList {
  CardPointLayout();
};
