#pragma once

namespace engine {

/// Fills the Java table with what a desktop can answer: the device, its display and network, toasts, the browser.
/// Adverts are answered with none, since pages wait for them.
void installDesktopJava();

}  // namespace engine
