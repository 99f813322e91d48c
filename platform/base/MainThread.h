#pragma once

#include <functional>

namespace engine {

/// Runs the function on the main thread in the next pass of the main loop, never inside this call.
/// From any thread; first in, first out.
void postToMainThread(std::function<void()> function);

/// The main loop's side: runs what was posted before the call. What is posted meanwhile waits for the next.
void runPosted();
/// Drops what is still posted. When `forGood`, what comes from now on never runs; the next runPosted() destroys it.
void discardPosted(bool forGood = false);

/// The thread that last called runPosted(), or none yet.
bool isMainThread();

}  // namespace engine
