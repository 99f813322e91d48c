#pragma once

#include "ui/Build.h"
#include "ui/controls/Tile.h"

/// An offer in a dialog's row. Pressed or with the focus it grows a little and gets a frame.
class OfferTile : public Tile {
 public:
  void LayoutZoomIn();
  void LayoutZoomOut();

 protected:
  struct Shape {
    Size size;
    Size ground;  ///< at rest
    float frameWidth;
    Point zoom;
  };
  /// Gives the box for what the tile shows.
  Layout* setShape(const Shape& shape);
  /// The line between name and price; it lights up with the frame where `lights` says so.
  ImageView* addSeparator(Node* parent, const Place& place, bool lights = true);

 private:
  void showGround(const std::string& picture, Size size, float inset, Point scale);

  Shape shape_{};
  ImageView* ground_ = nullptr;
  ImageView* separator_ = nullptr;
};
