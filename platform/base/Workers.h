#pragma once

#include <functional>

namespace engine {

/// Runs the job on one of a few threads, which live as long as there is work: for what computes long, as decoding a
/// picture does. From any thread; jobs begin in the order of the calls.
void runAside(std::function<void()> job);

}  // namespace engine
