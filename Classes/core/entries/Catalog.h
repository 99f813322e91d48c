#pragma once

// What others ask of the home page, the games and the goods shop.

#include "core/Screens.h"

/// The save with which the game's page starts its game when it comes back on show. The list of saves fills it.
struct ChosenSave {
  inline static bool ISSAVE = true;  ///< the session writes its progress back
  inline static int SERIALID = -1, SAVEID = -1, MODEID = -1, SAVESIZE = 0;

  static void forgetChosenSave() {
    ISSAVE = true;
    SERIALID = SAVEID = MODEID = -1;
  }
};

namespace screens {

/// All other screens go, but not a game.
inline Entry<void()> openHome("openHome");
/// Starts what runs beside all screens, for the first one after the login: the chat, the notices above the screens, the
/// store's billing, and until that screen ends the server for phones. What runs already isn't started again.
inline Entry<void(Node* firstScreen)> startBesideScreens("startBesideScreens");
/// A game's page, for whoever puts it in place of another screen.
inline Entry<NorvaVirtualScene*(int game)> createGameScreen("createGameScreen");
inline Entry<void(int game)> openGamePage("openGamePage");
inline Entry<bool(const NorvaVirtualScene* screen, int game)> isPageOfGame("isPageOfGame");
/// The game's page that comes on show next starts its game: time for it has just been bought.
inline Entry<void()> startGameOnReturn("startGameOnReturn");
/// On its first category, or as the user left it.
inline Entry<void()> openGameList("openGameList");
/// The user has bought something: the list of their own games is fetched again.
inline Entry<void()> forgetMyGames("forgetMyGames");
inline Entry<void()> openSearch("openSearch");
inline Entry<void(const std::string& keyword)> searchFor("searchFor");
/// Category 1 has the skins.
inline Entry<void(int category)> openGoodsShop("openGoodsShop");

/// The game needs a gamepad and there is none. The picture is the game's.
inline Entry<void(Node* owner, const std::string& picture, std::function<void()> startAnyway)> showNoGamepad(
    "showNoGamepad");
/// The user writes their comment on a game, or changes the one that the service has by now.
inline Entry<void(int game)> writeComment("writeComment");

}  // namespace screens
