/*
 * Holds presses back while what they would meet isn't on the screen yet. noteComing and
 * noteUnaskedDialog record a frame count and a time; comesTooSoon checks both and the scene stack,
 * and endIfTooSoon also ends the presses under way.
 */
#include "ui/focus/Unasked.h"

#include "core/Base.h"
#include "scene/Frames.h"

static int64_t lastUnaskedMs = 0;
static uint64_t framesBefore = 0;  // what came last showed

void noteComing() {
  framesBefore = framesDrawn();
}

void noteUnaskedDialog() {
  const auto note = [] { lastUnaskedMs = Clock::milliseconds(); };
  note();
  postToMainThread(note);  // by then it shows, however long that took
}

bool comesTooSoon() {
  constexpr int64_t momentMs = 300;
  const Director& director = Director::getInstance();
  const auto& screens = director.getSceneStack();
  // If 10 frames were drawn at noteComing, presses wait until an 11th has been seen.
  return Clock::milliseconds() - lastUnaskedMs < momentMs || framesSeen() <= framesBefore ||
         (!screens.empty() && screens.back() != director.getRunningVirtualScene());
}

bool endIfTooSoon() {
  if (!comesTooSoon()) return false;
  EventDispatcher::getInstance().endPresses(Director::getInstance().getRunningScene());
  return true;
}
