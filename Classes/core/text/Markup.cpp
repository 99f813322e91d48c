#include "core/text/Markup.h"

#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/replace.hpp>
#include <boost/algorithm/string/trim.hpp>
#include <boost/regex.hpp>

std::string withoutMarkup(std::string text, const char* indent) {
  // The service often ends the line in its own text, too.
  static const boost::regex lineEnd(R"((<br ?/?>)?</p>(\r?\n)?|<br ?/?>(\r?\n)?)");
  text = boost::regex_replace(text, lineEnd, "\n");
  boost::trim_right_if(text, boost::is_any_of("\r\n"));
  const std::pair<const char*, const char*> replacements[] = {
      {"<p>", indent}, {"&nbsp;", " "}, {"&ldquo;", "\""}, {"&rdquo;", "\""},
      {"&lt;", "<"},   {"&gt;", ">"},   {"&amp;", "&"}};  // last, for it may begin what looks like another
  for (const auto& [mark, plain] : replacements) boost::replace_all(text, mark, plain);
  return text;
}
