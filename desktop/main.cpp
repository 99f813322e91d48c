// The client as a desktop program, with stand-ins for its services.

#include <fcntl.h>
#include <getopt.h>
#include <sys/file.h>

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <regex>

#include "app/ClientApplication.h"
#include "core/text/Encoding.h"
#include "demo/world/Account.h"
#include "desktop/Edition.h"
#include "desktop/StandIns.h"
#include "java/Share.h"

static constexpr char usage[] = R"(Options:
  --phone          as a phone, not as a TV box
  --channel NAME   as the edition of this channel; demo/README.md lists them
  --game NUMBER    as when a partner's app starts the client for one game
  --web URL        with the web service at this http(s) address in place of the demo's
  --help           shows this
)";

struct Options {
  Edition edition;
  std::string web;  ///< without a trailing slash; empty for the demo
};

static std::optional<Options> readOptions(int count, char** arguments) {
  const option known[] = {{"phone", no_argument, nullptr, 'p'},      {"channel", required_argument, nullptr, 'c'},
                          {"game", required_argument, nullptr, 'g'}, {"web", required_argument, nullptr, 'w'},
                          {"help", no_argument, nullptr, 'h'},       {}};
  Options options;
  std::cmatch address;
  for (int letter; (letter = getopt_long(count, arguments, "", known, nullptr)) != -1;) {
    if (letter == 'h')
      std::cout << usage, std::exit(0);
    else if (letter == 'p')
      options.edition.phone = true;
    else if (letter == 'c' && std::ranges::count(Edition::channels, std::string_view(optarg)))
      options.edition.channel = optarg;
    else if (letter == 'g' && std::atoi(optarg) > 0)
      options.edition.game = std::atoi(optarg);
    else if (letter == 'w' && std::regex_match(optarg, address, std::regex(R"((https?://[^\s?#/][^\s?#]*?)/*)")))
      options.web = address[1];
    else {
      if (letter != '?') std::cerr << "Not understood: " << optarg << "\n";
      return {};
    }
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

/// The stand-ins are on this machine, which no proxy reaches.
static void keepProxiesOut() {
  const char* some = std::getenv("no_proxy");
  if (!some) some = std::getenv("NO_PROXY");
  const std::string others = some && *some ? std::string(some) + "," : "";
  if (others != "*,") setenv("no_proxy", (others + "localhost,127.0.0.1").c_str(), 1);
}

/// Two programs on one folder would undo each other's changes. The lock ends with the process, and a browser that it
/// opens doesn't get it.
static bool takeFolder(const std::string& path) {
  const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  return flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

int main(int count, char** arguments) {
  const std::optional<Options> options = readOptions(count, arguments);
  if (!options) {
    std::cerr << usage;
    return 2;
  }
  keepProxiesOut();
  files::setWritablePath(files::writablePath() + ownFolder(*options));
  if (!takeFolder(files::writablePath())) {
    std::cerr << "The client runs already; its data are in " << files::writablePath() << "\n";
    return 1;
  }

  StandIns standIns;
  const std::string accounts = files::writablePath() + "demo-accounts.json";
  standIns.web.withState([&accounts](demo::State& state) {
    demo::keepAccounts(state, files::read(accounts).value_or(""),
                       [accounts](const std::string& all) { files::write(accounts, all); });
  });
  if (!options->web.empty()) StandIns::useWebService(options->web);
  const EditionKit kit(options->edition, standIns.web);
  // No other app is here to take a share.
  engine::Share::getInstance().setHost(
      [](const engine::Share::Request& shared) { engine::Share::getInstance().complete(shared.platform, 200, ""); });
  return ClientApplication().run();
}
