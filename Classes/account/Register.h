#pragma once

/// Gives lower code the welcome screen and web pages. Once, at start-up.
void registerWelcome();
