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
#include "services/backend/entries.h"

namespace services {

class NakamaSystem;

// What must reach the backend, whatever ends the game or the connection. It lies on the disk until there is an answer,
// and goes out again, in this game or a later one. The backend does it once, by its request id.
class Outbox final : public engine::Object {
 public:
  explicit Outbox(NakamaSystem& server);
  ~Outbox() override;
  const std::string& Name() const override;

  // `arguments` name the "request". Ends with the answer, however late; fails only when the backend refuses.
  engine::Task<> Send(std::string procedure, nlohmann::ordered_json arguments);
  void SendWhatIsLeft();  // of an earlier game; once somebody is signed in
  void Forget();  // the account is gone: from now on nothing is kept

  // False while the disk refuses what waits, which would then be lost with the game. It is tried again with each
  // letter.
  bool IsKept() const { return isSaved_ || letters_.empty(); }
  void Save();

  bool IsEmpty() const;  // for who is signed in
  Amounts Currencies() const;  // that wait to be booked for who is signed in; below 0 when he spends
  // The same for other requests: what each of them asks for, the oldest first.
  void EachWaiting(std::string_view procedure, const std::function<void(const nlohmann::ordered_json&)>& call) const;
  engine::Event<> WaitingChanged;  // except by what is answered

  // Comes after the letter has gone: whoever adds what waits to what is owned counts it once.
  engine::Event<const std::string& /*procedure*/, const std::string& /*request*/, const nlohmann::ordered_json&>
      Answered;

 private:
  struct Letter;
  class Disk;
  engine::Task<> SendUntilAnswered(std::string request);
  std::vector<Letter>::iterator Find(const std::string& request);
  void Remove(const std::string& request);
  nlohmann::ordered_json LettersOfOtherGames();

  engine::Ref<NakamaSystem> server_;
  bool isSaved_ = true;
  std::unique_ptr<Disk> disk_;  // null once nothing is kept any more
  std::vector<Letter> letters_;  // oldest first; also those of others who play on this device
  std::set<std::string> answered_;  // requests: no other game brings them back
};

}  // namespace services
