#pragma once

#include "core/Base.h"

/// What the user works the client with, as the last input has shown: for hints that name keys.
enum class HeldDevice { finger, keyboard, gamepad };
HeldDevice heldDevice();
/// By whoever hears all input.
void noteHeldDevice(HeldDevice device);
/// Whether the user holds the pad that has raised this key or axis. It isn't the one on the screen, nor one that lies
/// aside, whose sticks report small values all the same.
bool isFromHeldPad(const Controller& pad, int key);

/// A hint that names keys, drawn for each device.
struct DevicePictures {
  const char *finger, *keyboard, *gamepad;
};
/// Shows the one for the held device, and another when the user takes that up.
void showForHeldDevice(ImageView* hint, const DevicePictures& pictures);
/// For hints that speak of keys.
void hideFromFinger(Node* hint);
void showOnlyToGamepad(Node* hint);
