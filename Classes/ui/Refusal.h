#pragma once

#include "Android/Toast.h"
#include "ui/ServerRequest.h"

/// The service's own words. Without any, or without an answer, the code.
inline std::string refusalText(const ServerFailure& failure) {
  return failure.message.empty() ? serverRequest::failureText(failure) : failure.message;
}

inline void toastFailure(const ServerFailure& failure) {
  if (const std::string text = refusalText(failure); !text.empty()) PopToast(text);
}

/// For requests that tell of a failed transfer, but not of a refusal: `spend`, say, with FAILURE_SILENT.
inline void toastRefusal(const ServerFailure& failure) {
  if (failure.code == 0) toastFailure(failure);
}
