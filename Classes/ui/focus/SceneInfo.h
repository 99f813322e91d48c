#pragma once

#include "ui/focus/FocusManager.h"

/// How the user works the screens at the moment, and the repeats of a direction key that is held.
class SceneInfo {
 public:
  FocusManager::FocusMode getFocusMode() const { return mode_; }
  void setFocusMode(FocusManager::FocusMode mode);
  /// The press that follows touches only shows where the focus is. Its release ends that.
  bool takeSkippedMove() { return std::exchange(skipNextMove_, false); }

  /// Nothing for the key that repeats already.
  void StartKeyTurbo(int key) { start(key, 0); }
  void StartControllerTurbo(int key) { start(0, key); }
  /// Counts the time to the first repeat anew.
  void StartTurboImpl();
  /// Nothing for other keys than the one that repeats.
  void StopKeyTurbo(int key);
  void StopControllerTurbo(int key);
  void StopAllTurbos();

  /// The source of the events that repeat a key.
  static constexpr char repeatName[] = "FOCUSMANAGER_REPEAT_NAME";

 private:
  void start(int key, int controllerKey);
  void tick();

  FocusManager::FocusMode mode_ = FocusManager::FOCUS_MODE_TOUCH;
  bool skipNextMove_ = false;
  int ticks_ = 0;
  int key_ = 0;  // 0: none
  int controllerKey_ = 0;
};
inline SceneInfo gSceneInfo;
