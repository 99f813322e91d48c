#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

namespace ptc {
class user_login;
}  // namespace ptc

/// What the reply says of this device: the lobby's address, what is switched off, how its decoders are tested.
void takeDevice(const ptc::get_device_info::response::user_info& info);

/// Filled by hand: only a login with the stored token may show that.
ptc::user_login loginRequest();
ptc::user_login tokenLoginRequest();

/// What follows each login, before the next screen comes: keeps the account's record, the device's id and the login's
/// token, and connects to the lobby, which goes on by itself. `kind` says for the service's statistics how the user got
/// in. After a login `forOneGame` the next ordinary start finds who was logged in before.
void enterService(const ptc::userinfo& user, const std::string& kind, bool forOneGame);

/// The same after a registration, a recovery or a binding. Their replies may leave anything out, so the whole record is
/// read before `then` runs; it also runs when that fails.
void enterServiceRegistered(const ptc::userinfo& user, std::function<void()> then);
/// The service may give new ones when what secures the account has changed. An empty one changes nothing.
void renewLogin(const std::string& deviceId, const std::string& token);
void storeLogin(const std::string& deviceId, const std::string& token);

/// Takes over the record of the account that is logged in now.
void SaveUserInfo(const ptc::userinfo& user);
/// All of it but the chats.
void takeRecord(const ptc::userinfo& user);
/// In the background, with the regions when that has worked.
void ConnectNLS();
