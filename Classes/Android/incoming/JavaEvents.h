#pragma once

#include "core/Base.h"

/// What the Java side reports on threads of its own. Whatever touches screens, events or other subsystems is posted to
/// the main thread.
namespace javaEvents {

/// Calls the function there with the arguments. It must live as long as the process.
template <class Function, class... Arguments>
void post(const Function& function, Arguments... arguments) {
  postToMainThread([&function, ... arguments = std::move(arguments)]() mutable { function(std::move(arguments)...); });
}

/// The system's way back: leaves the screen on show, but never the first one. Where that would end a game or the app,
/// and above a dialog, it is the back key.
void popScene();
void networkState(int state);
/// The user tapped the notice about a queue for a game, or for a battle.
void queueTipsClicked(bool arena);
void volumeKey(bool up, bool pressed);
void hardwareDecoders(const std::string& names);
void spotAdShown(int result);

enum class VideoAdState { loading, finished, failed };
void videoAdState(VideoAdState state);

void imLoggedIn();
/// `status` 0: sent.
void messageSent(const std::string& id, int status, const std::string& error);

}  // namespace javaEvents

/// PayPal says that the user has paid. The service asks PayPal itself and then tells of the order.
void PayPalSdkPayCallBack(const std::string& payment, const std::string& order);
