#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class PagedGrid;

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

struct GridItems;
/// The list beside a column of tabs.
PagedGrid* addCardList(Node* screen, GridItems items, float rowHeight);
