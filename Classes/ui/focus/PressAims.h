#pragma once

#include "core/Base.h"

/// Remembers what has the focus as a key goes down, and which entry of its list that is. The keyboard is no pad.
void notePress(const Controller* pad, int key);
/// Asked once, at the key's release. Meanwhile the list may have been filled anew.
bool isStillMeant(const Controller* pad, int key);

/// The user has something else before them: a dialog has come or gone, a screen has come, or the typing has ended.
/// For a moment no tap outside closes a dialog, and the second of two quick presses was meant for what showed before.
void noteNewAims();
/// For a first moment.
bool areAimsNew();
/// Whether the latest press of a key was meant for what showed before.
bool isForLastAims();

/// Presses of one kind. Of several quick ones the first has an aim; those that meet something else in its first moment
/// were meant for what showed before.
class QuickPresses {
 public:
  /// One more, by the same key or in the same place as the last, or not.
  void add(bool isSame);
  /// Whether the last was such a late one.
  bool isLate() const { return isLate_; }

 private:
  int64_t lastMs_ = 0;
  bool isLate_ = false;
};
