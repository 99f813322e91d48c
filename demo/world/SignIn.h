#pragma once

namespace demo {

class Actions;

struct SignIns {
  int days = 6;  ///< in a row
  bool today = false;
  int missed = 0;  ///< days since the last of them
};

void addSignInActions(Actions& actions);

}  // namespace demo
