#include "lobby/NLS.h"

int NLS::JoinQueue(int region, Join join) {
  join.regionIds = region < 0 ? std::vector<int>() : std::vector{region};
  if (join.gameMode > DiriziDara::kModeSingle) join.premiumLevel = 0;
  return JoinQueue(join);
}

int NLS::JoinQueue(const Join& join) {
  return SendJoin(join) == 0 ? 0 : -1;
}
