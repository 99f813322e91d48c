#pragma once

#include "protocol/WebProtocol1.h"
#include "video/VideoCard.h"

class NameRow;

/// What the entries of one of the centre's categories are.
enum class VideoCategory { latest, liked, games, gamesWithBattles, stages, battles, unknown };
VideoCategory categoryOf(const std::string& type);
/// Its cells have a single line of text.
inline bool isLow(VideoCategory category) {
  return category == VideoCategory::gamesWithBattles || category == VideoCategory::stages;
}

/// A cell of the video centre.
class GameVideoListItemLayout : public Tile {
 public:
  static GameVideoListItemLayout* create(VideoCategory category) { return make<GameVideoListItemLayout>(category); }
  explicit GameVideoListItemLayout(VideoCategory category) : category_(category) {}
  bool init() override;

  void setData(const ptc::GameShortVideoEntity& entry);
  void setData(const ptc::ArenaVideoListItemEntity& battle);

 private:
  /// Takes away all of the last entry.
  void begin(const std::string& picture);
  void showGame(const ptc::GameShortVideoEntity& game);
  template <class Video, class Player>
  void showVideo(const Video& video, const Player& player, bool isAdvert);
  void showLikes(int likes);

  const VideoCategory category_;
  AnyImageView* thumbnail_ = nullptr;
  ImageView *newBadge_ = nullptr, *likeIcon_ = nullptr;
  CornerLabel* corner_ = nullptr;
  NameRow *title_ = nullptr, *author_ = nullptr;
  LabelFadeout* subtitle_ = nullptr;
  Text* rightText_ = nullptr;
};
