#include "account/AccountRequests.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"

void toastFailure(const ServerFailure& failure) {
  PopToast(failure.code != 0 ? sf(tr("common_http_error"), failure.code) : failure.message);
}
