#pragma once

#include "Android/Toast.h"
#include "ui/ServerRequest.h"

/// The service's own words; a transfer that failed has none.
inline void toastRefusal(const ServerFailure& failure) {
  if (!failure.message.empty()) PopToast(failure.message);
}

/// Or the transfer's code.
inline void toastFailure(const ServerFailure& failure) {
  failure.code != 0 ? serverRequest::toast(failure) : toastRefusal(failure);
}
