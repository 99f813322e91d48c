// The client as a desktop program, with stand-ins for its services.

#include <getopt.h>

#include <iostream>
#include <regex>

#include "app/ClientApplication.h"
#include "desktop/Edition.h"
#include "desktop/StandIns.h"
#include "java/Share.h"

static constexpr char usage[] = R"(Options:
  --phone          as a phone, not as a TV box
  --channel NAME   as the edition of this channel; demo/README.md lists them
  --game NUMBER    as when a partner's app starts the client for one game
)";

static std::optional<Edition> readOptions(int count, char** arguments) {
  const option options[] = {{"phone", no_argument, nullptr, 'p'},
                            {"channel", required_argument, nullptr, 'c'},
                            {"game", required_argument, nullptr, 'g'},
                            {}};
  Edition edition;
  for (int letter; (letter = getopt_long(count, arguments, "", options, nullptr)) != -1;) {
    if (letter == 'p')
      edition.phone = true;
    else if (letter == 'c' && std::regex_match(optarg, std::regex(R"([\w-]+)")))  // it names a folder
      edition.channel = optarg;
    else if (letter == 'g' && std::atoi(optarg) > 0)
      edition.game = std::atoi(optarg);
    else
      return {};
  }
  return optind == count ? std::optional(edition) : std::nullopt;
}

int main(int count, char** arguments) {
  const std::optional<Edition> edition = readOptions(count, arguments);
  if (!edition) {
    std::cerr << usage;
    return 2;
  }
  // Each is installed apart, and so has a first start and a login of its own.
  if (edition->phone || !edition->channel.empty())
    files::setWritablePath(files::writablePath() + (edition->phone ? "phone-" : "box-") + edition->channel);

  StandIns standIns;
  const EditionKit kit(*edition, standIns.web);
  // No other app is here to take a share.
  engine::Share::getInstance().setHost(
      [](const engine::Share::Request& shared) { engine::Share::getInstance().complete(shared.platform, 200, ""); });
  return ClientApplication().run();
}
