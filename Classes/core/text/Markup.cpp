#include "core/text/Markup.h"

#include <boost/algorithm/string/replace.hpp>

std::string withoutMarkup(std::string text, const char* lineBreak) {
  const std::pair<const char*, const char*> replacements[] = {{"<p>", "    "}, {"</p>", ""},      {lineBreak, ""},
                                                              {"&nbsp;", " "}, {"&ldquo;", "\""}, {"&rdquo;", "\""}};
  for (const auto& [mark, plain] : replacements) boost::replace_all(text, mark, plain);
  return text;
}
