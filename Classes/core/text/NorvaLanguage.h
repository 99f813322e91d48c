#pragma once

#include <map>

#include "core/Base.h"

/// The texts that users see, in the language that was set. Set at start-up; then any thread may read.
class NorvaLanguage {
 public:
  static NorvaLanguage* getInstance();
  static void Destroy();

  /// Reads the language's table, "zh-CN" for one. What can't be read leaves it empty.
  void setLanguage(const std::string& language);
  /// The key itself when there is no such text.
  std::string getString(const std::string& key) const;
  /// Begins with an empty text, so that the items count from 1. Empty when there is no such list.
  std::vector<std::string> getStringArray(const std::string& key) const;

 private:
  std::map<std::string, std::string> texts_;
  std::map<std::string, std::vector<std::string>> lists_;
};

std::string tr(const std::string& key);
std::vector<std::string> array_tr(const std::string& key);

/// The C library's formatting, of any length.
std::string formatText(const char* format, ...);

/// Formats as printf does; texts may be given as they are.
template <class... Arguments>
std::string sf(const std::string& format, const Arguments&... arguments) {
  const auto plain = [](const auto& argument) {
    if constexpr (std::is_same_v<std::decay_t<decltype(argument)>, std::string>)
      return argument.c_str();
    else
      return argument;
  };
  return formatText(format.c_str(), plain(arguments)...);
}

/// A text "what has failed (%d): %s" with a code and somebody's words. Without words it ends behind the code.
std::string failedWith(const std::string& key, int code, const std::string& words);
