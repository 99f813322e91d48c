#pragma once

/// Asks what is new, remembers which games and saves the user has yet to see, and tells the home page's tiles and tabs
/// to show it.
void HomepageUpdateReddot();
