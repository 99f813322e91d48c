#pragma once

// The buttons of a game's page. Locked, they still take clicks: the page says why not.

#include "ui/controls/Tile.h"

class GameDetailStartGameBtn : public Tile {
 public:
  static GameDetailStartGameBtn* create() { return make<GameDetailStartGameBtn>(); }
  bool init() override;

  void showLockIcon(bool locked) { veil_->setVisible(locked); }
  bool isLock() const { return veil_->isVisible(); }
  void showRedPoint(bool show) { redPoint_->setVisible(show); }

 private:
  Node* veil_ = nullptr;
  Node* redPoint_ = nullptr;
};

/// A row of the left column: a title, a line below it and an icon.
class GameDetailSceneBtn : public Tile {
 public:
  static GameDetailSceneBtn* create(const std::string& title, const std::string& icon, const std::string& pressedIcon) {
    return make<GameDetailSceneBtn>(title, icon, pressedIcon);
  }
  GameDetailSceneBtn(std::string title, std::string icon, std::string pressedIcon)
      : titleText_(std::move(title)), icon_(std::move(icon)), pressedIcon_(std::move(pressedIcon)) {}
  bool init() override;

  void setTitleText(const std::string& text) { title_->setString(text); }
  void setDetailStr(const std::string& text) { detail_->setString(text); }
  /// For both looks.
  void setIcon(const std::string& icon);
  void showLockIcon(bool locked) { veil_->setVisible(locked); }
  bool isLock() const { return veil_->isVisible(); }

 private:
  const std::string titleText_;
  std::string icon_, pressedIcon_;
  Text *title_ = nullptr, *detail_ = nullptr;
  ImageView* iconView_ = nullptr;
  Node* veil_ = nullptr;
};

/// A dark panel of the information page, framed while it is pressed.
class GameDetailPanel : public Tile {
 public:
  explicit GameDetailPanel(Size size) : firstSize_(size) {}
  bool init() override;

 protected:
  void onSizeChanged() override;
  /// What else changes with the frame. Runs at once, too.
  void addLook(Look look);

 private:
  const Size firstSize_;
  Node *frame_ = nullptr, *veil_ = nullptr;
};

/// Asks the user to bind their account of the game's shop.
class GameDetailSteamBtn : public GameDetailPanel {
 public:
  static GameDetailSteamBtn* create() { return make<GameDetailSteamBtn>(); }
  GameDetailSteamBtn() : GameDetailPanel({864, 135}) {}
  bool init() override;
};

/// The beginning of a game's special notes.
class GameDetailTipsBtn : public GameDetailPanel {
 public:
  static GameDetailTipsBtn* create(const std::string& text) { return make<GameDetailTipsBtn>(text); }
  explicit GameDetailTipsBtn(std::string text) : GameDetailPanel({864, 154}), text_(std::move(text)) {}
  bool init() override;

 private:
  const std::string text_;
};

/// A section of the right column, under a row with its icon and title.
class GameDetailNormalRightBtn : public GameDetailPanel {
 public:
  static constexpr float width = 393;

  /// Without arrows it has none.
  static GameDetailNormalRightBtn* create(const std::string& icon, const std::string& title,
                                          const std::string& arrow = "", const std::string& pressedArrow = "") {
    return make<GameDetailNormalRightBtn>(icon, title, arrow, pressedArrow);
  }
  GameDetailNormalRightBtn(std::string icon, std::string title, std::string arrow, std::string pressedArrow)
      : GameDetailPanel({width, 140}),
        icon_(std::move(icon)),
        title_(std::move(title)),
        arrow_(std::move(arrow)),
        pressedArrow_(std::move(pressedArrow)) {}
  bool init() override;

  /// The title's row takes the upper 68 of it.
  void setHeight(float height);

 private:
  const std::string icon_, title_, arrow_, pressedArrow_;
  Node* head_ = nullptr;
};
