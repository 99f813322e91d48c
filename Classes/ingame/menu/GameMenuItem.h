#pragma once

#include "ingame/InGame.h"
#include "ui/list/GMenu.h"

/// A row of the in-game menu or of the watcher's: a title, and an action or a menu of its own.
class GameMenuItem : public GMenuItem {
 public:
  /// Up to the edge of the player's panel.
  static constexpr float usualWidth = 623, height = 70;
  using Rows = std::vector<GameMenuItem*>;

  /// The menu closes behind the action.
  static GameMenuItem* create(const std::string& title, std::function<void()> action = nullptr,
                              float width = usualWidth);
  GameMenuItem(std::string title, float width) : titleText_(std::move(title)), width_(width) {}
  bool init() override;

  /// The action says whether the menu closes.
  GameMenuItem* setAction(std::function<bool()> action);
  /// Its rows are made each time that it opens, to the right.
  GameMenuItem* opens(std::function<Rows()> rows, bool onFocus = true);
  /// The gamepad's key clicks the row while it shows.
  GameMenuItem* setShortcut(int key);
  /// For a menu that has too little room. What the row holds stays as large as it is.
  void shrinkTo(float newHeight);
  Text* title() const { return title_; }
  /// At the right end.
  Text* addValue(const std::string& text);

  bool getAutoClicked() override { return opensOnFocus_; }
  bool OnClicked() override { return action_(); }

 private:
  const std::string titleText_;
  const float width_;
  Text* title_ = nullptr;
  std::function<bool()> action_ = [] { return true; };
  bool opensOnFocus_ = false;
};

/// For a menu that opens: its first row shows the focus, so the next direction moves it, also just after touches.
void focusFirstRow(GMenu* menu);

/// As large as its rows. `parent` is null for a top menu.
GMenu* makeMenu(GameMenuItem* parent, const GameMenuItem::Rows& rows);
