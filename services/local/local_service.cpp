/*
 * Runs the backend on a worker thread and hands its answers back to the game's coroutines. Ask
 * numbers a request and queues it under mutex_; Work takes requests in that order, fills in the
 * answer or the error, and then raises done_. IsAnswered compares the request's number with that
 * count, so the result fields need no lock of their own: the worker is finished with them before
 * the game reads them. Simulated faults are chosen in Ask and take effect in WorkOn.
 */
#include "services/local/local_service.h"

#include <nlohmann/json.hpp>
#include <random>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/storage/paths.h"
#include "engine/text/date_time.h"
#include "engine/text/numbers.h"
#include "services/backend/backend_error.h"
#include "services/local/players_database.h"

namespace services {

struct LocalService::Request {
  std::int64_t Number;
  std::string Procedure, Token;
  Json Arguments, Answer;
  std::optional<engine::DateTime> Answered;
  std::exception_ptr Error;
  std::uint64_t SentIn;  // frame
  double Due;
  // RequestLost and Refused end before the players' data is touched; AnswerLost and Garbled let
  // the change be booked first.
  enum { Whole, RequestLost, AnswerLost, Garbled, Refused } Fate = Whole;
};

static LocalService* running = nullptr;
LocalService* LocalService::Running() { return running; }

LocalService::LocalService()
    : worker_([this, folder = engine::DataFolder(), seed = engine::Random::FreshSeed()] {
        Work(folder, static_cast<std::uint32_t>(seed));
      }) {
  running = this;
}

LocalService::~LocalService() {
  running = nullptr;
  {
    // Set under the mutex, or the worker could check its condition just before and then miss the
    // notification.
    const std::lock_guard lock(mutex_);
    ending_ = true;
  }
  more_.notify_one();
  worker_.join();
}

const std::string& LocalService::Name() const {
  static const std::string name = "Local service";
  return name;
}

void LocalService::SetOnline(bool online) {
  if (std::exchange(online_, online) != online) OnlineChanged(online);
}

// ---- the game's side ----

engine::Task<Json> LocalService::Ask(std::string procedure, Json arguments, std::string token) {
  // Stands in for the platform, which would turn its one-time code into the player's id.
  if (arguments.value("identity", "") == "google") arguments["secret"] = PlatformPlayers[arguments["secret"]];

  // Due times never fall, even if Delay is lowered meanwhile: with 2 seconds at time 10 and 0 at
  // time 11, both requests are due at 12.
  latestDue_ = std::max(latestDue_, engine::Time::Real() + Delay);
  const auto request = std::make_shared<Request>(Request{.Procedure = std::move(procedure),
                                                         .Token = std::move(token),
                                                         .Arguments = std::move(arguments),
                                                         .SentIn = engine::Time::Frame(),
                                                         .Due = latestDue_});
  // Uses up one strike if there are some left. The chain below stops at the first that strikes, so
  // a request costs one counter at most, and none while offline.
  const auto strikes = [](int& left) { return left > 0 && left-- > 0; };
  if (!online_ || strikes(LoseRequests)) {
    request->Fate = Request::RequestLost;
  } else if (strikes(RefuseRequests)) {
    request->Fate = Request::Refused;
  } else if (strikes(LoseAnswers)) {
    request->Fate = Request::AnswerLost;
  } else if (strikes(GarbleAnswers)) {
    request->Fate = Request::Garbled;
  }
  {
    const std::lock_guard lock(mutex_);
    request->Number = ++sent_;
    waiting_.push_back(request);
  }
  more_.notify_one();

  co_await engine::Until([this, &request] { return IsAnswered(*request); });
  // Comes before the rethrow, since a procedure that was refused still tells the service's time.
  if (request->Answered) TimeTold(*request->Answered);
  if (request->Error) std::rethrow_exception(request->Error);
  co_return std::move(request->Answer);
}

bool LocalService::IsAnswered(const Request& request) {
  if (engine::Time::Frame() == request.SentIn || engine::Time::Real() < request.Due) return false;
  // Looks once a frame: otherwise an answer could arrive between two requests' checks and overtake the one before it.
  if (seenIn_ != engine::Time::Frame()) {
    seenIn_ = engine::Time::Frame();
    std::unique_lock lock(mutex_);
    // If the caller steps the clock, the run must not depend on the speed of the disk.
    if (engine::Time::IsStepped()) lessLeft_.wait(lock, [&] { return done_ == sent_; });
    seenDone_ = done_;
  }
  return request.Number <= seenDone_;
}

// ---- the service's side ----

void LocalService::Work(const std::filesystem::path& folder, std::uint64_t seed) {
  std::mt19937_64 seeds(seed);  // a scripted game gets the same rewards each time
  std::unique_ptr<PlayersDatabase> players;
  std::unique_lock lock(mutex_);
  while (true) {
    using namespace std::chrono_literals;
    const auto hasWork = [&] { return ending_ || !waiting_.empty(); };
    // With requests still waiting at the end of the game, this falls through and serves them; the
    // thread leaves once the queue is empty.
    if (!more_.wait_for(lock, 5s, hasWork) || waiting_.empty()) {
      // Five seconds without a request, or the end of the game: time for a copy of the file.
      const bool last = ending_;
      // Unlocked while copying, so that the game can queue requests meanwhile; hence the second
      // look at the queue before returning.
      lock.unlock();
      try {
        if (players && players->WantsCopy()) players->Copy();
      } catch (const std::exception& error) {
        engine::LogWarning(std::string("No copy of the players' data: ") + error.what());
      }
      lock.lock();
      if (last && waiting_.empty()) return;
      continue;
    }
    const std::shared_ptr<Request> request = waiting_.front();
    waiting_.pop_front();
    lock.unlock();
    try {
      // Opened on the first request and again after a reload. If opening fails, players stays
      // empty, that request gets the error, and the next one tries again.
      if (reloadsCatalogue_.exchange(false)) players.reset();
      if (!players) players = std::make_unique<PlayersDatabase>(folder / "service", seeds());
      WorkOn(*request, *players);
    } catch (const engine::Error&) {
      // Passed on with its type, unlike other exceptions, which become Unreachable.
      request->Error = std::current_exception();
    } catch (const std::exception& error) {
      request->Error = std::make_exception_ptr(Unreachable(std::string("The service has a fault: ") + error.what()));
    }
    lock.lock();
    // Failed requests count too, or their callers would wait forever.
    ++done_;
    lessLeft_.notify_one();
  }
}

engine::DateTime LocalService::Now(PlayersDatabase& players) {
  const engine::DateTime device = engine::DateTime::SteadyUtcNow();
  players.DeviceTime = engine::ToInt64(device.UnixSeconds());
  // Kept once known, also when the catalogue is reloaded. With the device at 1000, 60 ahead and
  // ClockAhead 3600, the service's time is 4660.
  if (!aheadOfDevice_) aheadOfDevice_ = players.AheadOfDevice();
  return device + engine::TimeSpan::FromSeconds(static_cast<double>(aheadOfDevice_.value_or(0) + ClockAhead));
}

void LocalService::WorkOn(Request& request, PlayersDatabase& players) {
  if (request.Fate == Request::RequestLost) throw Unreachable("The service is out of reach");
  if (request.Fate == Request::Refused) throw BackendError(500, "The service has a bad day");
  const engine::DateTime now = Now(players);
  if (request.Fate != Request::AnswerLost) request.Answered = now;
  players.ServesDevelopers = ServesDevelopers;
  request.Answer =
      players.Answer(request.Procedure, request.Arguments, request.Token, engine::ToInt64(now.UnixSeconds()));
  if (request.Fate == Request::AnswerLost) throw Unreachable("No answer came");
  if (request.Fate == Request::Garbled) request.Answer = {{"wal\xC3\xA9t", 7}};
}

}  // namespace services
