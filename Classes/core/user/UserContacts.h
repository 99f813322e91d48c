#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// How others can reach the user outside of the client, as the last login told it. Main thread.
struct UserContacts {
  inline static std::vector<ptc::ContactEntity> _ContactList;
  inline static std::string _ShowContactTypeName;  ///< the one that others see, unless the switch is 0
  inline static int _ShowContactSwitch = 0;

  static void clear() {
    _ContactList.clear();
    _ShowContactTypeName.clear();
    _ShowContactSwitch = 0;
  }
};
