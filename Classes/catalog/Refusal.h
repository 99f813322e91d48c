#pragma once

#include "Android/Toast.h"
#include "ui/ServerRequest.h"

/// For requests that show the service's own words when it refuses, and nothing when it can't be reached.
inline void toastRefusal(const ServerFailure& failure) {
  if (failure.code == 0) PopToast(failure.message);
}
