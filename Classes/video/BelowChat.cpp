/*
 * Checks again and again whether the chat is open, and interrupts the video or lets it go on
 * accordingly.
 */
#include "video/BelowChat.h"

#include "core/entries/Social.h"

static std::function<void()> pause(VideoPlayer* player) {
  const bool played = player->isPlaying();
  player->pause();
  // A video that stood still before the chat opened isn't started by its closing.
  return [=] {
    if (played && !player->getURL().empty()) player->resume();
  };
}

void standStillBelowChat(VideoPlayer* player, std::function<std::function<void()>()> interrupt) {
  if (!interrupt) interrupt = [player] { return pause(player); };
  player->schedule("chat", [=, goOn = std::function<void()>()](float) mutable {
    if (!screens::isChatOpen()) {
      if (goOn) std::exchange(goOn, nullptr)();
    } else if (!goOn || player->isPlaying()) {
      goOn = interrupt();
    }
  });
}
