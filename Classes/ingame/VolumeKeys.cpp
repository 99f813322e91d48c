/*
 * Turns a held volume key into repeated steps, and a step into new device volumes.
 */
#include "ingame/VolumeKeys.h"

#include <algorithm>

#include "Android/Device.h"
#include "core/events/Core.h"

void onVolumeKeys(Node* node, std::function<void(int direction)> step) {
  const auto repeatWhileHeld = [&](const EventOf<bool>& key, const char* timer, int direction) {
    // The keys stay captured below another screen, and a release there counts here.
    on(node->lifetime(), key, [=](bool pressed) {
      // Each key has its own timer, so letting go of one doesn't stop the other. Held for a
      // second, a key gives about four steps: at once and after 0.3, 0.6 and 0.9 seconds.
      if (!pressed) return node->unschedule(timer);
      step(direction);
      node->schedule(
          timer, [=](float) { step(direction); }, 0.3f);
    });
  };
  repeatWhileHeld(events::VOLUME_KEY_UP, "GAMESCENE_VOLUME_KEY_UP", 1);
  repeatWhileHeld(events::VOLUME_KEY_DOWN, "GAMESCENE_VOLUME_KEY_DOWN", -1);
}

void stepVolumes(int direction) {
  const int voice = GetTelVol(), media = GetMediaVol();
  if (direction > 0 ? std::min(voice, media) > 98 : std::max(voice, media) <= 0) ShockClient(300);
  // Media at 95 goes up to 100, not 105.
  SetMediaVol(std::clamp(media + 10 * direction, 0, 100));
  SetTelVol(std::clamp(voice + (direction > 0 ? 25 : -10), 0, 100));
}
