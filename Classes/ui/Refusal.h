#pragma once

#include "Android/Toast.h"
#include "ui/ServerRequest.h"

/// The service's own words. Without any, or without an answer, the code. Empty for an expired login: its own dialog
/// says so, except on the welcome screen.
inline std::string refusalText(const ServerFailure& failure) {
  const bool hasWords = !failure.message.empty() && failure.ret != ptc::LOGIN_EXPIRED;
  return hasWords ? failure.message : serverRequest::failureText(failure);
}

inline void toastFailure(const ServerFailure& failure) {
  PopToast(refusalText(failure));
}

/// For requests that tell of a failed transfer, but not of a refusal: `spend`, say, with FAILURE_SILENT.
inline void toastRefusal(const ServerFailure& failure) {
  if (failure.code == 0) toastFailure(failure);
}
