#pragma once

#include <string>
#include <string_view>

namespace demo {
class WebService;
}

/// How the app was shipped, and onto what.
struct Edition {
  /// Those that the client tells apart, and the plain one.
  static constexpr std::string_view channels[] = {
      "official", "vemuro",  "quorvane",  "kelmorastudin", "merux", "zoruzaz", "googleplay",     "tibrexo",
      "dorix",    "vudodid", "dariradad", "palvotrenix",   "zimor", "wembral", "dravelontikusa", "holbrek"};

  std::string channel;  ///< empty for the version file's own
  bool phone = false;   ///< else a TV box
  int game = -1;        ///< a partner's app has started the client for this game alone, with an account of its own
};

/// Takes the place of an edition's Java side for as long as it lives: what it tells the client before the start, the
/// payment kits, which pay in a moment, and on a phone the WeChat app, which always agrees. Main thread.
class EditionKit {
 public:
  EditionKit(const Edition& edition, demo::WebService& web);
  ~EditionKit();
  EditionKit(const EditionKit&) = delete;
  EditionKit& operator=(const EditionKit&) = delete;
};
