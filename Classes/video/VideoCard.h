#pragma once

#include "core/Capped.h"
#include "core/text/Figures.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class LabelFadeout;

template <class Video>
int likesOf(const Video& video) {
  return cappedSum(countOf(video.get_inner_thumb_up()), countOf(video.get_outer_thumb_up()));
}
template <class Video>
int viewsOf(const Video& video) {
  return cappedSum(countOf(video.get_inner_played_time()), countOf(video.get_outer_played_time()));
}

/// The plate that lights up with the tile.
ImageView* addCardGround(Tile* tile, const Place& place);
/// A line of text that is cut at its box.
LabelFadeout* addLine(Node* parent, int fontSize, const Place& place, Color color = Color::white);
/// A text on a coloured tag that fits it. Its corner stays at the place.
class CornerLabel : public ImageView {
 public:
  static CornerLabel* create() { return make<CornerLabel>(); }
  bool init() override;
  /// Hidden without a text.
  void show(const std::string& text);

 private:
  Text* text_ = nullptr;
};

/// A wide card of the lists with two columns: a video's picture on the left, what is said of it on the right.
class VideoCard : public Tile {
 public:
  bool init() override;

 protected:
  /// The likes, and a grey text at the right.
  struct Counts {
    Layout* row = nullptr;
    Text *likes = nullptr, *status = nullptr;
    void show(int likeCount, const std::string& text) const;
  };
  Counts addCounts();
  void showThumbnail(const std::string& url, const std::string& standIn = "game_title_pic_default.png");

 private:
  AnyImageView* thumbnail_ = nullptr;
};
