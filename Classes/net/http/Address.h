#pragma once

#include <string>

/// The server that a web address names, as "host:port" in lower case, also when the port is the usual one. Empty for
/// what is no web address.
std::string serverOf(const std::string& url);
/// The same for a question to the user. Of a long name the end shows, which says whose server it is.
std::string shownServerOf(const std::string& url);

/// For the values of a query: everything but letters, digits and "-._~" becomes "%XX".
std::string percentEncoded(const std::string& text);
