#pragma once

#include "ui/ServerRequest.h"

/// How an upload has ended that began with this login token, and whose answer goes into `reply`. It takes another way
/// than the web API's requests, which see to an expired login themselves.
template <class Reply>
ServerFailure endOfUpload(const std::string& token, int code, const std::string& body, Reply& reply) {
  if (code == 0 && !reply.from_json(body)) code = ptc::REPLY_UNREADABLE;
  if (code != 0) return {code};
  if (reply.get_ret() != ptc::LOGIN_EXPIRED) return serverRequest::endOf(0, &reply);
  if (ptc::TokenRenewal::isUnderWay() || ptc::isReplaced(token)) return {0, ptc::NO_RESULT};
  ptc::RequestRelogin(reply.get_msg());
  return {0, ptc::LOGIN_EXPIRED};
}
