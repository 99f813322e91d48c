/*
 * Answers what this client offers, mostly by looking for words in the channel's name. The checks
 * build on isChannelOf(), so a word may stand anywhere in the name; the last two return flags from
 * Utils.
 */
#include "core/Utils.h"

#include <algorithm>

#include "core/Global.h"

namespace {
bool isChannelOf(std::initializer_list<std::string> words) {
  const std::string channel = Global::getChannelName();
  // An empty word is skipped because find() would report it in every name, and a build setting may
  // be empty.
  return std::any_of(words.begin(), words.end(),
                     [&](const std::string& word) { return !word.empty() && channel.find(word) != std::string::npos; });
}
}  // namespace

bool IsTibrexo() {
  return isChannelOf({"tibrexo"});
}
bool IsDorix() {
  return isChannelOf({"dorix"});
}
bool IsEnglishClient() {
  return isChannelOf({"zoruzaz", Global::getBuildSetting("InternationalChannel")});
}
bool NotShowWx() {
  return isChannelOf({"vudodid", "dariradad"});
}
bool hasWeChatLogin() {
  return !IsTibrexo() && !IsEnglishClient() && !IsDorix() && !NotShowWx();
}
bool UseChannelPay() {
  return isChannelOf({"vemuro", "quorvane", "kelmorastudin", "merux"});
}
bool HideTaoBaoCode() {
  return isChannelOf({"vemuro", "palvotrenix", "zimor", "wembral", "dravelontikusa", "holbrek", "tibrexo"});
}
bool ToRechargeNotChargePoint() {
  return IsTibrexo() || IsEnglishClient();
}
bool hasMembershipScreens() {
  // Compares the whole name, so "tibrexo_tv" has these screens although IsTibrexo() is true for
  // it.
  return Global::getChannelName() != "tibrexo";
}

bool NotSuportChat() {
  return Utils::NotSupportChat;
}
bool NotSuportShare() {
  return Utils::NotSupportShare;
}
