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

// The backend on this device: a thread that answers as a distant service would, and keeps everything in the data
// folder.
class LocalService final : public Connection {
 public:
  LocalService();
  ~LocalService() override;  // what was asked is still done
  const std::string& Name() const override;
  static LocalService* Running();  // null without one

  engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) override;
  bool Online() const override { return online_; }

  void ReadAnew() { readsAnew_ = true; }  // what is authored: it was replaced. From the next request on

  // ---- how it behaves, for tests and tools ----
  void SetOnline(bool online);
  double Delay = 0;  // seconds before an answer comes
  int LoseRequests = 0;  // so many of the next ones never arrive
  int LoseAnswers = 0;  // so many of the next ones are done, but nobody hears of it
  int Garble = 0;  // so many of the next ones are done, but their answers make no sense
  int Refuse = 0;  // so many of the next ones fail with status 500
  std::atomic<std::int64_t> ClockAhead = 0;  // seconds
  // Lets tools change what no player can: else it does not know their calls. Set as the game starts.
  inline static constinit std::atomic<bool> ServesDevelopers = false;
  std::map<std::string, std::string> PlatformPlayers;  // the platform's player ids, by the code that proves each once

 private:
  struct Request;
  void Work(const std::filesystem::path& folder, std::uint64_t luck);
  void WorkOn(Request& request, class Store& store);
  engine::DateTime Now(class Store& store);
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
  std::atomic<bool> readsAnew_ = false;
  std::optional<std::int64_t> aheadOfDevice_;  // seconds; known once the players' file is open
  std::thread worker_;  // last: it uses all of the above
};

}  // namespace services
