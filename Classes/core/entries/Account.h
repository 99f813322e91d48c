#pragma once

// What others ask of login and account.

#include "core/Screens.h"

namespace screens {

/// The first screen of the client.
inline Entry<NorvaVirtualScene*()> createWelcomeScreen("createWelcomeScreen");
inline Entry<void(const std::string& message)> showRelogin("showRelogin", ScreenEntry::tellsUser);
enum class Registration { newAccount = 0, forgottenPassword = 3, bindVisitor = 4, bindVisitorAtLogin = 6 };
inline Entry<void(Registration)> openRegistration("openRegistration");
/// The service has banned the account that wants in. From here the user can ask for the ban to be lifted.
inline Entry<void(const std::string& reason, const std::string& account)> showBanned("showBanned",
                                                                                     ScreenEntry::tellsUser);
inline Entry<void()> openChangePassword("openChangePassword");

}  // namespace screens
