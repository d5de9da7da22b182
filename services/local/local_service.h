#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

#include "services/backend/connection.h"

namespace services {

// The backend inside the game: a thread that answers as a remote one would, and keeps its data in the data folder.
class LocalService final : public Connection {
 public:
  LocalService();
  ~LocalService() override;  // finishes all requests first
  const std::string& Name() const override;
  static LocalService* Running();  // null if the game uses a remote backend

  engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) override;
  bool Online() const override { return online_; }

  void ReloadCatalogue() { reloadsCatalogue_ = true; }  // reads assets/services/ again before the next request

  // ---- how it behaves, for tests and tools ----
  void SetOnline(bool online);
  double Delay = 0;  // seconds before an answer arrives
  int LoseRequests = 0;  // number of next requests that never arrive
  int LoseAnswers = 0;  // number of next requests that are booked, but whose answers get lost
  int GarbleAnswers = 0;  // number of next requests that are booked, but whose answers are unreadable
  int RefuseRequests = 0;  // number of next requests that fail with status 500
  std::atomic<std::int64_t> ClockAhead = 0;  // seconds
  // Allows the tools' procedures, which change what no player can. Set at the start of the game.
  inline static constinit std::atomic<bool> ServesDevelopers = false;
  std::map<std::string, std::string> PlatformPlayers;  // the platform's player ids, by one-time code

 private:
  struct Request;
  void Work(const std::filesystem::path& folder, std::uint64_t seed);
  void WorkOn(Request& request, class PlayersDatabase& players);
  engine::DateTime Now(class PlayersDatabase& players);
  bool IsAnswered(const Request& request);

  bool online_ = true;
  std::int64_t sent_ = 0, seenDone_ = 0;
  std::uint64_t seenIn_ = 0;  // frame
  double latestDue_ = 0;

  std::mutex mutex_;
  std::condition_variable more_, lessLeft_;
  std::deque<std::shared_ptr<Request>> waiting_;
  std::int64_t done_ = 0;
  bool ending_ = false;
  std::atomic<bool> reloadsCatalogue_ = false;
  // Seconds by which the service's clock is ahead; known once the players' file is open.
  std::optional<std::int64_t> aheadOfDevice_;
  std::thread worker_;  // last: it uses all of the above
};

}  // namespace services
