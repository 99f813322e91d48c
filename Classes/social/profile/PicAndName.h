#pragma once

#include "ui/Build.h"
#include "ui/controls/Tile.h"

/// A game or a video on a profile page, or what stands in place of one.
class PicAndName : public Tile {
 public:
  static constexpr Size usualSize{403, 228};

  static PicAndName* create(Size size, const std::string& picture, const std::string& caption, OnClick onClick);
  static PicAndName* createMoreVideos(OnClick onClick);
  enum class Missing { game, video };
  static Node* createPlaceholder(Missing what, Size size);

 private:
  static PicAndName* createFrame(Size size, OnClick onClick);
  void setTitleName(const std::string& caption);
};
