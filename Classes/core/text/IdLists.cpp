/*
 * Converts ids to text with commas and back; splitString skips empty parts, so "3,,5" gives just 3
 * and 5.
 */
#include "core/text/IdLists.h"

#include "core/text/Texts.h"

std::vector<int> idsIn(const std::string& list) {
  std::vector<std::string> parts;
  splitString(list, ",", parts);
  std::vector<int> ids;
  for (const std::string& part : parts) ids.push_back(std::atoi(part.c_str()));
  return ids;
}

std::string listOf(const std::vector<int>& ids) {
  std::string list;
  for (const int id : ids) list += (list.empty() ? "" : ",") + std::to_string(id);
  return list;
}
