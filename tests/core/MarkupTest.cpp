/*
 * Checks withoutMarkup() on pairs of texts: paragraphs get an indent, which the second argument
 * replaces, breaks become newlines, entities are decoded just once, and unknown or capital tags
 * stay as they are.
 */
#include "core/text/Markup.h"

#include <gtest/gtest.h>

TEST(MarkupTest, TextsOfTheServiceReadAsTheyWereMeant) {
  const std::pair<const char*, const char*> cases[] = {
      {"<p>a&nbsp;&ldquo;b&rdquo;</p>", "    a \"b\""},
      {"<p>a</p>\n<p>b<br /></p><p>c</p>", "    a\n    b\n    c"},
      {"a<br>b<br/>\nc<br />\r\nd<br>", "a\nb\nc\nd"},
      {"a<br><br>b\n\n", "a\n\nb"},
      {"1 &lt; 2 &amp;lt; 3 &lt;br&gt; &gt;", "1 < 2 &lt; 3 <br> >"},
      {"<P>a</P><b>", "<P>a</P><b>"},
      {"", ""},
  };
  for (const auto& [markup, plain] : cases) EXPECT_EQ(withoutMarkup(markup), plain) << markup;
  EXPECT_EQ(withoutMarkup("<p>a</p><p>b</p>", ""), "a\nb");
}
