#pragma once

/// What the user works the client with, as the last input has shown: for hints that name keys.
enum class HeldDevice { finger, keyboard, gamepad };
HeldDevice heldDevice();
/// By whoever hears all input.
void noteHeldDevice(HeldDevice device);
