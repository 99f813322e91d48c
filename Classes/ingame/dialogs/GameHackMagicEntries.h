#pragma once

// The rows of the paid items' dialog.

#include "ingame/InGame.h"
#include "ui/controls/CheckBoxItem.h"

/// A row that touches and keys reach, and that shows one of its looks.
class GameHackMagicEntry : public Layout {
 public:
  enum MenuState {
    normal,
    focused,
    marked,  ///< a category whose items are browsed, an item that can't be used
  };

  void setMenuState(MenuState state);
  MenuState getMenuState() const { return state_; }

 protected:
  /// A look for each state, in their order.
  void setUp(Size size, std::array<Node*, 3> looks);

 private:
  std::array<Node*, 3> looks_{};
  MenuState state_ = normal;
};

/// A category.
class GameHackMagicFirstMenu : public GameHackMagicEntry {
 public:
  GameHackMagicFirstMenu(std::string name, bool usable) : name_(std::move(name)), usable_(usable) {}
  bool init() override;

 private:
  const std::string name_;
  const bool usable_;
};

/// An item with its price.
class GameHackMagicSecondMenu : public GameHackMagicEntry {
 public:
  GameHackMagicSecondMenu(GameSceneParam::BusinessItem item, bool usable) : item_(std::move(item)), usable_(usable) {}
  bool init() override;
  void onFocusStateChanged(bool hasFocus) override;

 private:
  const GameSceneParam::BusinessItem item_;
  const bool usable_;
  Text* label_ = nullptr;
};

/// The item that was used last.
class GameHackMagicLast : public GameHackMagicEntry {
 public:
  bool init() override;
  void show(const GameSceneParam::BusinessItem& item, bool usable);
  void onFocusStateChanged(bool hasFocus) override { setMenuState(hasFocus ? focused : normal); }

 private:
  Text* label_ = nullptr;
  Node* price_ = nullptr;
};

/// Ticked, items are used without the question about their price. The service keeps it for the next game.
class GameHackMagicNoConfim : public CheckBoxItem {
 public:
  explicit GameHackMagicNoConfim(GameSceneParam* session)
      : CheckBoxItem(tr("game_business_no_confim")), session_(session) {}
  bool init() override;

 private:
  GameSceneParam* const session_;
};
