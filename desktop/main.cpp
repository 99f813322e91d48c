// The client as a desktop program, with stand-ins for its services.

#include <getopt.h>

#include <iostream>
#include <regex>

#include "app/ClientApplication.h"
#include "core/text/Encoding.h"
#include "desktop/Edition.h"
#include "desktop/StandIns.h"
#include "java/Share.h"

static constexpr char usage[] = R"(Options:
  --phone          as a phone, not as a TV box
  --channel NAME   as the edition of this channel; demo/README.md lists them
  --game NUMBER    as when a partner's app starts the client for one game
  --web URL        with the web service at this http(s) address in place of the demo's
)";

struct Options {
  Edition edition;
  std::string web;  ///< without a trailing slash; empty for the demo
};

static std::optional<Options> readOptions(int count, char** arguments) {
  const option known[] = {{"phone", no_argument, nullptr, 'p'},
                          {"channel", required_argument, nullptr, 'c'},
                          {"game", required_argument, nullptr, 'g'},
                          {"web", required_argument, nullptr, 'w'},
                          {}};
  Options options;
  std::cmatch address;
  for (int letter; (letter = getopt_long(count, arguments, "", known, nullptr)) != -1;) {
    if (letter == 'p')
      options.edition.phone = true;
    else if (letter == 'c' && std::regex_match(optarg, std::regex(R"([\w-]+)")))  // it names a folder
      options.edition.channel = optarg;
    else if (letter == 'g' && std::atoi(optarg) > 0)
      options.edition.game = std::atoi(optarg);
    else if (letter == 'w' && std::regex_match(optarg, address, std::regex(R"((https?://[^\s?#/][^\s?#]*?)/*)")))
      options.web = address[1];
    else
      return {};
  }
  return optind == count ? std::optional(options) : std::nullopt;
}

/// Each edition is installed apart, and no service may be sent the login of another. Empty for the plain client.
static std::string ownFolder(const Options& options) {
  const Edition& edition = options.edition;
  std::string folder;
  if (edition.phone || !edition.channel.empty()) folder = (edition.phone ? "phone-" : "box-") + edition.channel + "/";
  if (!options.web.empty()) folder += "web-" + UrlEncode(options.web);
  return folder;
}

int main(int count, char** arguments) {
  const std::optional<Options> options = readOptions(count, arguments);
  if (!options) {
    std::cerr << usage;
    return 2;
  }
  files::setWritablePath(files::writablePath() + ownFolder(*options));

  StandIns standIns;
  if (!options->web.empty()) StandIns::useWebService(options->web);
  const EditionKit kit(options->edition, standIns.web);
  // No other app is here to take a share.
  engine::Share::getInstance().setHost(
      [](const engine::Share::Request& shared) { engine::Share::getInstance().complete(shared.platform, 200, ""); });
  return ClientApplication().run();
}
