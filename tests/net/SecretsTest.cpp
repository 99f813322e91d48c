/*
 * Runs maskSecrets() over a table of addresses, JSON replies and mixtures of both, and compares
 * each whole result. The values of certain names turn into ***, while the names, separators and
 * quotes around them stay as they were. Each row stands alone.
 */
#include "net/http/Secrets.h"

#include <gtest/gtest.h>

TEST(Secrets, ValuesDisappearAndNamesStay) {
  // A name has to match whole, so zipcode stays beside code, and an empty value stays empty. The
  // form counts too: code is masked as a parameter but not as a JSON key. In nested encodings a
  // value ends at the separator of its own depth: in logintoken%3Da%2526b%26id, %2526 belongs to
  // the value and %26 ends it.
  const struct {
    const char *text, *masked;
  } cases[] = {
      {"http://h/api.php?m=User&logintoken=abc%20d&password=x&game=3",
       "http://h/api.php?m=User&logintoken=***&password=***&game=3"},
      {"http://h/api.php?code=1&zipcode=2&logintoken=", "http://h/api.php?code=***&zipcode=2&logintoken="},
      {R"({"ret":0,"login_token" : "a\"b\\","nickname":"n"})", R"({"ret":0,"login_token" : "***","nickname":"n"})"},
      {R"({"app_key":12,"sign":{"a":[1]},"code":5})", R"({"app_key":***,"sign":***,"code":5})"},
      // An order as text within the reply, and an address within a text.
      {R"({"order":"{\"sign\":\"a\\\"b\",\"id\":\"7\"}"})", R"({"order":"{\"sign\":\"***\",\"id\":\"7\"}"})"},
      {R"({"url":"http://h/?a=1&logintoken=abc","id":7})", R"({"url":"http://h/?a=1&logintoken=***","id":7})"},
      {R"({"login_token":"cut of)", R"({"login_token":"***)"},
      {R"({"msg":"the password=secret? login_token"})", R"({"msg":"the password=secret? login_token"})"},
      {R"("login_token")", R"("login_token")"},
      // An address as a parameter, once and twice.
      {"/p?url=http%3A%2F%2Fh%3Flogintoken%3Da%2526b%26id%3D7&x=1",
       "/p?url=http%3A%2F%2Fh%3Flogintoken%3D***%26id%3D7&x=1"},
      {"/p?url=h%3fa%3d1%26password%3dabc&x=1", "/p?url=h%3fa%3d1%26password%3d***&x=1"},
      {"/p?url=h%3Fto%3Dh%253Flogintoken%253Dabc", "/p?url=h%3Fto%3Dh%253Flogintoken%253D***"},
      {"/p?url=h%26zipcode%3D1%26code%2%25", "/p?url=h%26zipcode%3D1%26code%2%25"},
      {"", ""},
  };
  for (const auto& [text, masked] : cases) EXPECT_EQ(maskSecrets(text), masked);
}
