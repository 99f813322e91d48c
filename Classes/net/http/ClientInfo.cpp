#include "net/http/ClientInfo.h"

ClientInfo& ClientInfo::get() {
  static auto* info = new ClientInfo;  // transfers may still ask while the process ends
  return *info;
}
