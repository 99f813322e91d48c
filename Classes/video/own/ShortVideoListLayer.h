#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class LabelFadeout;
class PagedGrid;

enum VIDEOTYPE {
  VT_MINE = 0,       ///< recorded, and kept for a while
  VT_SELECTION = 1,  ///< published
};

/// Entries that are no videos have one of these for all of their ids.
enum Placeholder { toArenaVideos = -2, toBuyPlace = -1 };
ptc::MyShortGameVideo placeholder(Placeholder kind);
bool isRealVideo(const ptc::MyShortGameVideo& entry);
bool isArenaEntry(const ptc::MyShortGameVideo& entry);

class ShortVideoListItem : public Tile {
 public:
  static ShortVideoListItem* create() { return make<ShortVideoListItem>(); }
  bool init() override;
  void setData(const ptc::MyShortGameVideo& entry, VIDEOTYPE type, bool playing);

 private:
  AnyImageView* cover_ = nullptr;
  ImageView *nameBar_ = nullptr, *status_ = nullptr, *converting_ = nullptr;
  LabelFadeout* name_ = nullptr;
};

/// One of the two lists of the user's videos. Its cells pass from entry to entry: a video is known by its id.
class ShortVideoListLayer : public Layout {
 public:
  using OnClicked = std::function<void(const ptc::MyShortGameVideo& entry)>;
  static ShortVideoListLayer* create(OnClicked onClicked, VIDEOTYPE type) {
    return make<ShortVideoListLayer>(std::move(onClicked), type);
  }
  ShortVideoListLayer(OnClicked onClicked, VIDEOTYPE type) : type(type), onClicked_(std::move(onClicked)) {}
  bool init() override;

  /// For the next setData(): whether the selection ends with the offer of another place.
  void setShowBuyPostion(bool show) { offersPlace_ = show; }
  void setData(std::vector<ptc::MyShortGameVideo> entries);
  void setTitleInfo(const std::string& picture, const std::string& text);
  /// Null when there is no video.
  const ptc::MyShortGameVideo* firstVideo() const;
  /// Null when it isn't in the list any more.
  const ptc::MyShortGameVideo* find(int id) const;
  /// The video with its id has changed.
  void replace(const ptc::MyShortGameVideo& video);
  /// Its cell shows the pause sign. 0: none plays.
  void setPlaying(int id);
  void focusVideo(int id);

  const VIDEOTYPE type;

 private:
  int indexOf(int id) const;
  void fill(ShortVideoListItem* item, int index);
  void refill(int id);

  const OnClicked onClicked_;
  std::vector<ptc::MyShortGameVideo> entries_;
  bool offersPlace_ = true;
  int playing_ = 0;
  ImageView* titleIcon_ = nullptr;
  Text *title_ = nullptr, *emptyText_ = nullptr;
  PagedGrid* table_ = nullptr;
};
