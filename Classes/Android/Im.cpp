/*
 * Hands the login data to the Java messaging class, and logs whether the method for it exists.
 */
#include "Android/Im.h"

#include "core/Base.h"

void ImLogin(int app, const std::string& accountType, const std::string& account, const std::string& signature) {
  static constexpr java::Method<void(int, std::string, std::string, std::string)> login(java::im, "Login");
  LOG(INFO) << "IMLOGIN........................";
  // The call alone would pass over a lacking method in silence.
  if (!login.exists()) {
    LOG(INFO) << "IMLOGIN FUNCTION NOT FOUND";
    return;
  }
  login(app, accountType, account, signature);
  LOG(INFO) << "IMLOGIN cpp........................";
}
