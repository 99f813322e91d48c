#pragma once

#include "ui/ServerRequest.h"

/// How an upload has ended, whose answer goes into `reply`. It takes another way than the web API's requests, which see
/// to an expired login themselves.
template <class Reply>
ServerFailure endOfUpload(int code, const std::string& body, Reply& reply) {
  if (code == 0 && !reply.from_json(body)) code = ptc::REPLY_UNREADABLE;
  if (code != 0) return {code};
  if (reply.get_ret() == ptc::LOGIN_EXPIRED) ptc::RequestRelogin(reply.get_msg());
  return serverRequest::endOf(0, &reply);
}
