/*
 * Compares the client's protocol and network code with the bare libraries beneath them, in two
 * pairs. ParseCatalogue and ReadCatalogue read the same long reply, one into plain JSON, the other
 * into the typed reply. BareLoop and Worker fetch pages of small GETs from the same local server,
 * one with curl directly, the other through HttpGet. In each pair, the first is the measure for
 * the second.
 */
#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <glog/logging.h>
#include <json/json.h>

#include <fstream>

#include "base/MainThread.h"
#include "net/http/HttpGet.h"
#include "net/http/HttpThread.h"
#include "protocol/Json.h"
#include "protocol/WebProtocol2.h"
#include "support/LocalServer.h"

// --- A catalogue of 2,000 games. Reading the reply may cost 1.3 times what the JSON library alone needs.

namespace {
const std::string& catalogue() {
  static const std::string text = [] {
    std::ifstream file(NORVA_PROTOCOL_EXAMPLES);
    Json::Value examples;
    file >> examples;
    Json::Value reply = examples["get_gamelist::response"];
    // A copy, because the loop overwrites element 0 and makes the array grow.
    const Json::Value game = reply["games"][0];
    for (int i = 0; i < 2000; ++i) reply["games"][i] = game;
    return ptc::writeJson(reply);
  }();
  return text;
}

void ParseCatalogue(benchmark::State& state) {
  const std::string& text = catalogue();
  for (auto _ : state) {
    Json::Value json;
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    if (!reader->parse(text.data(), text.data() + text.size(), &json, nullptr)) state.SkipWithError("broken");
  }
}

void ReadCatalogue(benchmark::State& state) {
  for (auto _ : state) {
    ptc::get_gamelist::response reply;
    if (!reply.from_json(catalogue())) state.SkipWithError("broken");
  }
}
}  // namespace
BENCHMARK(ParseCatalogue)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadCatalogue)->Unit(benchmark::kMillisecond);

// --- Small GETs, a page of 100 at once. The worker reaches 80 % of a bare loop.

namespace {
constexpr int atOnce = 100;

// Started by the first call and shared by both benchmarks, which ask for its address before their
// timed loops.
LocalServer& server() {
  static LocalServer instance([](const LocalServer::Request&) { return LocalServer::Reply{.body = "{\"ret\":0}"}; });
  return instance;
}

// curl takes any other result than the full number of bytes as a failed write and ends the
// transfer.
size_t append(char* data, size_t size, size_t count, std::string* body) {
  body->append(data, size * count);
  return size * count;
}

void BareLoop(benchmark::State& state) {
  const std::string url = server().url() + "/?";
  CURLM* multi = curl_multi_init();
  // Up to 64 connections stay open for the next page; with 100 at once, the others have to be
  // opened anew.
  curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, 64L);
  for (auto _ : state) {
    // Has its full size from the start, since curl keeps a pointer to each string until its
    // transfer ends.
    std::vector<std::string> bodies(atOnce);
    for (std::string& body : bodies) {
      CURL* curl = curl_easy_init();
      curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
      curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
      curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, append);
      curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
      curl_multi_add_handle(multi, curl);
    }
    for (int running = atOnce; running > 0;) {
      curl_multi_perform(multi, &running);
      int left = 0;
      while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        // Taken out first: the message is no longer valid once its handle is removed.
        CURL* curl = message->easy_handle;
        curl_multi_remove_handle(multi, curl);
        curl_easy_cleanup(curl);
      }
      if (running > 0) curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }
  }
  curl_multi_cleanup(multi);
  state.SetItemsProcessed(state.iterations() * atOnce);
}

void Worker(benchmark::State& state) {
  FLAGS_minloglevel = google::GLOG_WARNING;
  const std::string url = server().url() + "/?";
  for (auto _ : state) {
    int finished = 0;
    for (int i = 0; i < atOnce; ++i)
      HttpGet::create(
          url, [&](int, const std::string&) { ++finished; }, 10'000)
          ->async();
    // Runs what was posted to this thread until all 100 answers are counted. The short sleep keeps
    // the waiting itself from filling the processor time.
    while (finished < atOnce) {
      engine::runPosted();
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
  }
  HttpThread::Destroy();
  state.SetItemsProcessed(state.iterations() * atOnce);
}
}  // namespace
// The work is spread over threads, so wall time and the whole process's processor time are taken.
// The server's share is in both benchmarks.
BENCHMARK(BareLoop)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
BENCHMARK(Worker)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
