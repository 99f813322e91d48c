#pragma once

// What others ask of login and account.

#include "core/Screens.h"

namespace screens {

/// The first screen of the client.
inline Entry<NorvaVirtualScene*()> createWelcomeScreen("createWelcomeScreen");
inline Entry<void(const std::string& message)> showRelogin("showRelogin");
enum class Registration { newAccount = 0, forgottenPassword = 3, bindVisitor = 4, bindVisitorAtLogin = 6 };
inline Entry<void(Registration)> openRegistration("openRegistration");
/// The service has banned the account that wants in. From here the user can ask for the ban to be lifted.
inline Entry<void(const std::string& reason, const std::string& account)> showBanned("showBanned");
/// What a logged-in user is banned from, and who said so.
enum class Ban { chat = 1, gamesByLobby = 2, gamesAtStart = 3 };
/// The notice with its title and the way to an appeal. A chat ban's reason is MyUser::getBanReason().
inline Entry<void(Ban, const std::string& reason)> showBan("showBan");

/// Asks a visitor to register or to log in, and follows the answer. False, and nothing is shown, for anybody else, and
/// while a game runs.
inline Entry<bool()> inviteVisitor("inviteVisitor");
/// Signs out and puts the login page in place of all screens. With `bindMode` its way to register binds the visitor's
/// account.
inline Entry<void(bool bindMode)> openLogin("openLogin");

/// Reads the whole record of the user who is logged in, in the background: for when the client can't know what the
/// service holds now. No screen changes, and a failure changes nothing; a token that the service has expired leads to
/// the login. `then`, if given, hears whether it was read, unless the login has ended.
inline Entry<void(std::function<void(bool read)> then)> readOwnRecord("readOwnRecord");

/// The user's own account page.
inline Entry<void()> openUserInfo("openUserInfo");
inline Entry<void()> openSafety("openSafety");
inline Entry<void()> openChangePassword("openChangePassword");
/// Inside the client. In VR mode the user is asked first. The page is handed the login, so it is one of the service's.
inline Entry<void(const std::string& url)> openWebPage("openWebPage");

}  // namespace screens
