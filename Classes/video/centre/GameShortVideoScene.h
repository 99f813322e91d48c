#pragma once

#include "core/entries/Video.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol5.h"
#include "video/VideoCard.h"
#include "video/VideoCardGrid.h"

class ListAdverts;
class NameRow;

/// Those of a reply about one game, in the order in which they are shown.
std::vector<ptc::GameShortVideoEntity> videosOf(const ptc::GetGameShortVideo::response& reply);

/// A video, an advert, or the way to a player's battles.
class GameShortVideoListItem : public VideoCard {
 public:
  static GameShortVideoListItem* create() { return make<GameShortVideoListItem>(); }
  bool init() override;
  /// The second line names the game or else the uploader.
  void setData(const ptc::GameShortVideoEntity& entry, bool showsGame);

 private:
  LabelFadeout* name_ = nullptr;
  NameRow* secondLine_ = nullptr;
  Text* advertText_ = nullptr;
  CornerLabel* advertMark_ = nullptr;
  Counts counts_;
};

/// The first page of one game's videos.
struct FirstVideoPage {
  int game;
  size_t sent;  ///< how many entries the service has sent with it, adverts' places too
};

class GameShortVideoGridView : public VideoCardGrid {
 public:
  /// Without a first page, the videos are all that there are.
  static GameShortVideoGridView* create(ShortVideos videos, std::optional<FirstVideoPage> firstPage) {
    return make<GameShortVideoGridView>(std::move(videos), firstPage);
  }
  GameShortVideoGridView(ShortVideos videos, std::optional<FirstVideoPage> firstPage);
  bool init() override;

 private:
  void clicked(const Widget* cell, int index);
  void getGameVideoByGameid(int page);

  const ShortVideos videos_;
  const std::optional<FirstVideoPage> firstPage_;
  ListAdverts* adverts_ = nullptr;
};

class GameShortVideoScene : public NorvaScene {
 public:
  /// The first page of one game's videos; the others are fetched.
  GameShortVideoScene(ShortVideos videos, FirstVideoPage page) : videos_(std::move(videos)), firstPage_(page) {}
  /// All of a player's videos.
  GameShortVideoScene(ShortVideos videos, std::string title) : videos_(std::move(videos)), title_(std::move(title)) {}
  bool init() override;

 private:
  const ShortVideos videos_;
  const std::optional<FirstVideoPage> firstPage_;
  const std::optional<std::string> title_;
};
