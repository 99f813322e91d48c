/*
 * Fetches one game's record through the HTTP cache and hands the caller the parsed reply, or null
 * when any stage fails.
 */
#include "lobby/GameLookup.h"

#include "core/Global.h"
#include "core/user/UserProfile.h"
#include "net/NetHttpCache.h"

void lookUpGame(Lifetime& owner, int game, std::function<void(const ptc::get_gameinfo::response*)> onReply) {
  ptc::get_gameinfo request;
  request.set_m(Global::WEB_M_GET_GAME_LIST);
  request.set_a(Global::WEB_A_GET_GAMEINFO);
  request.set_deviceid(UserProfile::getDeviceID());
  request.set_logintoken(UserProfile::getLoginToken());
  request.set_gameid(std::to_string(game));
  NetHttpCache::getInstance()->Get(owner, request.getURL(ptc::Texts::Guarded),
                                   [onReply = std::move(onReply)](int code, const std::string& body) {
                                     ptc::get_gameinfo::response reply;
                                     // The order matters: the body is parsed only after a good
                                     // transfer, and its own result code means something only once
                                     // parsed.
                                     const bool isGood = code == 0 && reply.from_json(body) && reply.get_ret() == 0;
                                     // `reply` ends with this callback, so the function must copy
                                     // what it wants to keep.
                                     onReply(isGood ? &reply : nullptr);
                                   });
}
