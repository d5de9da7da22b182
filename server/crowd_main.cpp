// vantor-crowd [PORT [PLAYERS [RUNS]]] measures how long players wait for the service while many of them play at once.
// Each ends a run every ten seconds.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <random>
#include <thread>

#include "engine/data/json_parser.h"
#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "server/http_library.h"
#include "services/backend/answers.h"

using namespace std::chrono;
using services::Json;

namespace {

constexpr seconds BetweenRuns{10};

struct Tally {
  std::vector<double> Waits;  // milliseconds
  int Failures = 0;
};

class Player {
 public:
  // Signs in as a new device. If that fails, Ask returns an empty object and the token stays
  // empty.
  Player(int port, int number) : port_(port), address_(std::to_string(number)) {
    const Json session = Ask("signIn", {{"identity", "device"}, {"secret", engine::Guid::Random().ToString()}});
    token_ = session.value("auth", "");
  }

  // The requests at the end of a run, and those of the hub afterwards.
  void EndRun() {
    Json change = ToJson(services::Change{.Currencies = {{"coins", 120}}, .GrantItems = {{"egg_topaz", 1}}});
    const auto ask = [&](const char* procedure, Json more) {
      // A new id for each call, so that the service does not take it for a repeated request.
      change["request"] = engine::Guid::Random().ToString();
      change.update(more);
      Ask(procedure, change);
    };
    ask("change", Json::object());
    Ask("updateStats", {{"request", engine::Guid::Random().ToString()},
                        {"updates", {{{"public", true}, {"name", "Highscore"}, {"operator", "max"}, {"value", 900}}}}});
    // The same object is sent again, so the coins and the egg are emptied, or they would be asked
    // for twice.
    change["currencies"] = change["grant"] = Json::object();
    ask("updateAchievements", {{"progress", {{"daily_Jump", 7}, {"daily_Slide", 3}}}});
    Ask("wallet", Json::object());
    Ask("items", Json::object());
    Ask("store", Json::object());
  }
  Tally Counted;

 private:
  Json Ask(const std::string& procedure, const Json& arguments) {
    // Each request opens its own connection, so the measured wait includes connecting.
    const auto begin = steady_clock::now();
    httplib::Client line("127.0.0.1", port_);
    line.set_tcp_nodelay(true);
    const Json request = {{"procedure", procedure}, {"arguments", arguments}, {"id", ""}};
    // The service believes this header from its own machine. Each player's number thus counts as a
    // separate address, and the players do not share one address's limits.
    const auto answer = line.Post("/ask", {{"Authorization", "Bearer " + token_}, {"X-Forwarded-For", address_}},
                                  request.dump(), "application/json");
    // Failed requests are counted among the waits as well.
    Counted.Waits.push_back(duration<double, std::milli>(steady_clock::now() - begin).count());
    if (answer && answer->status == 200) return engine::ParseMessage(answer->body)["answer"];
    ++Counted.Failures;
    // Shared by all players, so only the first failure of the whole crowd is printed.
    static std::once_flag first;
    std::call_once(first, [&] {
      std::fprintf(stderr, "%s: %s\n", procedure.c_str(), answer ? answer->body.c_str() : "no answer");
    });
    return Json::object();
  }
  int port_;
  std::string token_, address_;
};

}  // namespace

int main(int argc, char** argv) {
  // A missing or unreadable argument gives the default.
  const auto number = [&](int place, int otherwise) {
    return argc > place ? engine::ParseNumber<int>(argv[place]).value_or(otherwise) : otherwise;
  };
  const int port = number(1, 7350), players = number(2, 500), runs = number(3, 4);
  std::vector<Tally> tallies(players);
  std::atomic<int> ready = 0;
  const auto begin = steady_clock::now();
  std::vector<std::thread> threads;
  for (int i = 0; i < players; ++i) {
    threads.emplace_back([&, i] {
      // Seeded with the player's number, so the pauses are the same whenever the program runs.
      std::mt19937 random(i);
      // Spreads the sign-ins over ten seconds: a remainder of 250 waits 2.5 seconds.
      std::this_thread::sleep_for(BetweenRuns * (random() % 1000) / 1000.0);
      Player player(port, i);
      // Nobody starts a run until all have signed in, so sign-ins do not disturb the measurement.
      ++ready;
      while (ready < players) std::this_thread::sleep_for(milliseconds(50));
      // Drops the wait and any failure of the sign-in.
      player.Counted = {};
      // Spreads the players again, since they all leave the loop above at nearly the same time.
      std::this_thread::sleep_for(BetweenRuns * (random() % 1000) / 1000.0);
      for (int run = 0; run < runs; ++run) {
        // Taken before the requests, so runs begin ten seconds apart however long the answers
        // take. If they take longer than that, the next run begins at once.
        const auto next = steady_clock::now() + BetweenRuns;
        player.EndRun();
        std::this_thread::sleep_until(next);
      }
      // Needs no lock: the vector keeps its size, each thread writes only its own element, and
      // main reads after joining.
      tallies[i] = player.Counted;
    });
  }
  for (std::thread& thread : threads) thread.join();

  Tally all;
  for (const Tally& one : tallies) {
    all.Waits.insert(all.Waits.end(), one.Waits.begin(), one.Waits.end());
    all.Failures += one.Failures;
  }
  std::ranges::sort(all.Waits);
  // Needs sorted waits. The defaults make 500 * 4 * 6 = 12000 of them, so share(0.99) reads index
  // 11879 and share(1) the last, 11999.
  const auto share = [&](double part) { return all.Waits[static_cast<std::size_t>(part * (all.Waits.size() - 1))]; };
  std::printf("%d players, %zu requests in %.0f s, %d failed\n", players, all.Waits.size(),
              duration<double>(steady_clock::now() - begin).count(), all.Failures);
  std::printf("half of the answers within %.1f ms, 99 of 100 within %.1f ms, the slowest after %.1f ms\n", share(0.5),
              share(0.99), share(1));
  // The exit code is 1 if any counted request failed.
  return all.Failures > 0;
}
