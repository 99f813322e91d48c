#pragma once

#include "core/entries/Video.h"
#include "protocol/WebProtocol5.h"
#include "video/VideoCardGrid.h"
#include "video/centre/GameVideoListItemLayout.h"

class ListAdverts;

/// One category of the video centre, fetched page by page from when it first comes on stage.
class GameVideoListGridView : public VideoGrid {
 public:
  static GameVideoListGridView* create(const std::string& type) { return make<GameVideoListGridView>(type); }
  explicit GameVideoListGridView(std::string type);
  bool init() override;
  void onEnter() override;

  /// The first cell gets the focus when it is there.
  void AutoSelect(bool select) { autoSelect_ = select; }

 private:
  int count() const { return static_cast<int>(battles_.empty() ? videos_->size() : battles_.size()); }
  void fill(GameVideoListItemLayout* cell, int index);
  void getVideoList(int page);
  void take(const ptc::GetGameShortVideoCenterList::response& reply);
  void show(size_t entriesSent);
  void clicked(Widget* cell, int index);
  void getGameVideoByGameid(int game);

  const std::string type_;
  const VideoCategory category_;
  const ShortVideos videos_ = std::make_shared<ShortVideos::element_type>();
  std::vector<ptc::ArenaVideoListItemEntity> battles_;
  ListAdverts* adverts_ = nullptr;
  bool started_ = false, autoSelect_ = false;
};
