#pragma once

#include "core/Base.h"

class GameSceneParam;
class GMenu;

/// The watched game's name and time, over the list of what a watcher can do.
class ObserveMenuLayout : public Layout {
 public:
  /// `onDone`: a row has done its work.
  ObserveMenuLayout(GameSceneParam* session, std::function<void()> onDone)
      : session_(session), onDone_(std::move(onDone)) {}
  bool init() override;
  void update(float) override;

  void takeFocus();
  /// No row has the focus or a sub-menu afterwards.
  void ResetMenuItem();

 private:
  GameSceneParam* const session_;
  const std::function<void()> onDone_;
  GMenu* list_ = nullptr;
  Text *name_ = nullptr, *time_ = nullptr;
};

/// The panel that unfolds under the eye.
class ObserveMenuImpl : public Layout {
 public:
  ObserveMenuImpl(GameSceneParam* session, std::function<void(bool open)> onState)
      : session_(session), onState_(std::move(onState)) {}
  bool init() override;

  bool isOpen() const { return open_; }
  void GoOut();
  void ComeBack();

 private:
  GameSceneParam* const session_;
  const std::function<void(bool open)> onState_;
  ObserveMenuLayout* layout_ = nullptr;
  bool open_ = false;
};
