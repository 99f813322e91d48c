#include "core/text/Markup.h"

#include <boost/algorithm/string/replace.hpp>

std::string withoutMarkup(std::string text) {
  constexpr std::pair<const char*, const char*> replacements[] = {
      {"<p>", "    "}, {"</p>", ""}, {"<br />", ""}, {"&nbsp;", " "}, {"&ldquo;", "\""}, {"&rdquo;", "\""}};
  for (const auto& [mark, plain] : replacements) boost::replace_all(text, mark, plain);
  return text;
}
