#pragma once

/// Fills the Java table with what a desktop can answer: the device, its display and network, toasts, the browser.
/// Adverts are answered with none, since pages wait for them, and what only the app has says that it is missing.
void installDesktopJava();
