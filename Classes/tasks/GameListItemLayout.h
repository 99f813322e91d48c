#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class AnyImageView;

/// Whether the game is new or has something new, as far as the user hasn't seen it.
void showNewMark(ImageView* mark, int game, bool markedByService);

/// A game in a list: its cover and name, marks for members' games and for what is new, and a label in the corner.
class GameListItemLayout : public Tile {
 public:
  static constexpr Size size{410, 290};

  static GameListItemLayout* create() { return make<GameListItemLayout>(); }
  bool init() override;
  void onEnter() override;
  void onExit() override;

  void setData(const ptc::gameentity& game);
  /// The user's time for the game has run out: its cover is grey.
  void showExpirationLab(bool show);
  void setLeftInfo(const std::string& text);
  /// Hears when the cell is pressed or highlighted, and when that ends.
  using FocusCallback = std::function<void(bool focused, GameListItemLayout*)>;
  void setFocuseCallback(FocusCallback callback) { focusCallback_ = std::move(callback); }

 private:
  AnyImageView* addCover();
  void showName(const std::string& name, bool besideMark);

  AnyImageView* cover_ = nullptr;
  AnyImageView* greyCover_ = nullptr;
  ImageView* newMark_ = nullptr;
  ImageView* cornerGround_ = nullptr;
  Text* cornerLabel_ = nullptr;
  ImageView* memberMark_ = nullptr;
  Text* name_ = nullptr;
  FocusCallback focusCallback_;
  int gameId_ = -1;
  bool markedByService_ = false;
};
