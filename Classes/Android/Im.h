/*
 * Binds the messaging functions to static methods of one Java class. Each constant is called like
 * a function and looks its method up by class, name and a signature made from its argument types.
 * None of them returns a value, so a caller can't tell from the call whether it had an effect.
 */
#pragma once

#include "Android/JavaCall.h"

// The messaging service. Accounts and conversations are numbers written as texts; results arrive as events of the Java
// side.

namespace java {
// JNI wants slashes between the parts of a class name.
inline constexpr char im[] = "cn/norva/client/im/ImCore";
}

void ImLogin(int app, const std::string& accountType, const std::string& account, const std::string& signature);
inline constexpr java::Method<void()> ImLogout(java::im, "ImLogout");
inline constexpr java::Method<void(std::string name)> ImSetSelfNickName(java::im, "ImSetSelfNickName");
inline constexpr java::Method<void(std::string url)> ImSetSelfAvatar(java::im, "ImSetSelfAvatar");

inline constexpr java::Method<void(std::string account, std::string json, std::string messageId)> ImSendMessageToUser(
    java::im, "ImSendMessageToUser");
inline constexpr java::Method<void()> ImGetConverstation(java::im, "ImGetConversation");
// The quoted names must match the Java side letter for letter, odd spelling included: a corrected
// one would find no method, and the call would do nothing.
inline constexpr java::Method<void(std::string account)> ImSetReadConverstation(java::im, "SetReadConverstation");
inline constexpr java::Method<void(std::string account)> ImDelConverstation(java::im, "DelConverstationById");
inline constexpr java::Method<void(std::string account)> ImAddToBlackList(java::im, "AddToBlackList");
inline constexpr java::Method<void(std::string account)> ImRemoveByBlackList(java::im, "RemoveByBlackList");
