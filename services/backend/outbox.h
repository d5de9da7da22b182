#pragma once
#include <functional>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "engine/storage/reserve.h"
#include "services/backend/entries.h"

namespace engine {
class LateFile;
}

namespace services {

class NakamaSystem;
class SendingOrder;
struct WaitingRequest;

// Requests that must reach the backend even if the game ends or the connection breaks. Each lies on the disk until an
// answer comes, and is sent again, by this game or a later one. The backend books it once, by its request id.
class Outbox final : public engine::Object {
 public:
  explicit Outbox(NakamaSystem& server);
  ~Outbox() override;
  const std::string& Name() const override;

  // `arguments` must contain a "request" id; if it is empty, a random one is made. The task ends with the answer,
  // however late; it throws only if the backend refuses. A request that the outbox knows already is not sent again: the
  // task then ends with the answer to that one, and does not throw.
  engine::Task<> Send(std::string procedure, nlohmann::ordered_json arguments);
  void SendWaitingRequests();  // requests of an earlier game; call it after the sign-in

  // A request as it lies on the disk. A game may keep it elsewhere in case it is killed before it can send it.
  nlohmann::ordered_json Prepare(std::string procedure, nlohmann::ordered_json arguments) const;
  bool Knows(const std::string& request) const;  // whether that request is waiting, or was answered in this game
  // Sends those that are not known yet. A damaged one costs only itself.
  void SendPrepared(const nlohmann::ordered_json& prepared);
  void DropRequestsOf(const std::string& user);  // for a deleted account

  // False while the disk refuses to store the waiting requests: they would be lost with the game. Each new request
  // tries to store them again.
  bool IsKept() const { return isSaved_ || waiting_.empty(); }
  void Save();

  bool IsEmpty() const;  // whether the signed-in player has no waiting requests
  // Waits for all requests that may change purse or bag, for half a minute at most, and only while the backend is in
  // reach: one that it cannot answer must not hold up all others.
  engine::Task<> WaitUntilBooked() const;
  // The same for the start of a game: at most until half a minute after the sign-in.
  engine::Task<> WaitForLastGame() const;
  // For a request that is sent without the outbox: waits in the same way until none is in line before it. Stuck ones
  // only count if they update the same property. Throws Unreachable if an older update of that property still waits
  // then.
  engine::Task<> WaitForTurn(nlohmann::ordered_json arguments) const;
  Amounts Currencies() const;  // waiting changes of the signed-in player's balances; negative: spent
  // Calls `call` with the arguments of each waiting request of that procedure, oldest first.
  void EachWaiting(std::string_view procedure, const std::function<void(const nlohmann::ordered_json&)>& call) const;
  engine::Event<> WaitingChanged;  // raised when a request was added or refused
  // The backend refuses a request if another game of the player has changed what the request is based on ("was"). Then
  // this function gets its arguments and the items that the backend holds now, and bases the request on those. The
  // outbox sends it again under its id, or drops it if the function returns false. Set the function before the sign-in.
  std::function<bool(nlohmann::ordered_json& arguments, const nlohmann::ordered_json& items)> BaseAnew;

  // Raised after the request has left the outbox, so that owned plus waiting amounts count it once.
  engine::Event<const std::string& /*procedure*/, const std::string& /*request*/, const nlohmann::ordered_json&>
      Answered;

 private:
  bool IsBooked() const;
  engine::Task<> WaitHalfAMinute(double since, std::function<bool()> isOver) const;
  engine::Task<> SendAlone(std::string request);
  engine::Task<> SendUntilAnswered(std::string request);
  bool TryToBaseAnew(nlohmann::ordered_json& arguments, const nlohmann::ordered_json& items) const;
  engine::Task<> WaitForAnswer(std::string request);
  std::vector<WaitingRequest>::iterator Find(const std::string& request);
  std::vector<WaitingRequest>::const_iterator Find(const std::string& request) const;
  void Remove(const std::string& request);
  nlohmann::ordered_json RequestsOfOtherGames();

  engine::Ref<NakamaSystem> server_;
  bool isSaved_ = true;
  double signedInAt_ = 0;  // real time
  engine::Reserve reserve_;
  std::unique_ptr<engine::LateFile> disk_;
  std::vector<WaitingRequest> waiting_;  // oldest first, of all players on this device
  std::unique_ptr<SendingOrder> order_;
  std::set<std::string> answered_;  // request ids; they keep requests from coming back out of the file of another game
};

}  // namespace services
