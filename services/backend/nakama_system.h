#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <set>

#include "engine/data/event.h"
#include "services/backend/backend_system.h"
#include "services/backend/change.h"
#include "services/backend/game_server_client.h"

namespace services {

class Outbox;

// The core of the backend: who is signed in, and every change of what the player owns.
class NakamaSystem final : public BackendSystem {
 public:
  using Authorizer = std::function<engine::Task<Session>(GameServerClient& client)>;

  NakamaSystem(Connection& connection, Authorizer authorizer);
  ~NakamaSystem() override;
  const std::string& Name() const override;

  GameServerClient& Client() { return client_; }
  const services::Session* Session() const { return session_ ? &*session_ : nullptr; }  // null before the sign-in
  std::string UserId() const { return session_ ? session_->UserId : std::string(); }
  const services::Account& Account() const { return account_; }

  engine::Task<> Initialize() override;
  // The account, and what another device may have changed of purse and bag. Fails when the backend is away.
  engine::Task<> Refresh() override;

  // When the task ends, the inventory and the wallet show the new state, and whoever observes them has been told.
  engine::Task<ChangeResult> Apply(Change change);
  // For what is earned or spent in passing: it is done, and once, whatever ends the game or the connection. Ends with
  // the answer, however late.
  engine::Task<> ApplySurely(Change change);

  engine::Event<const services::Session&> SessionUpdated;  // renewed in the middle of the game

  // ---- for the other parts of the backend ----

  services::Outbox& Outbox() const { return *outbox_; }

  // First all of them take over what a change has altered, then all tell those who observe them.
  struct Booking {
    std::optional<Amounts> Wallet;  // all of it; none when it is as before
    std::vector<std::shared_ptr<const IInventoryItem>> Items;  // new or changed
    std::vector<std::string> Gone;  // instance ids
    bool AllItems = false;  // there are no others
    std::string RequestId;  // of the change
  };
  engine::Event<const Booking&> Booked;
  engine::Event<const Booking&> Settled;
  engine::Event<> Regained;  // the backend is back, and may have done what it has not answered: ask again

  void TakeOver(const nlohmann::ordered_json& answer, std::string requestId);  // tells both of what it has changed

  // As the one who is signed in. What gets no answer that makes sense is asked again some times, with growing pauses;
  // what is asked meanwhile waits, so that nothing overtakes.
  engine::Task<nlohmann::ordered_json> Ask(std::string procedure, nlohmann::ordered_json arguments);

 private:
  engine::Task<> FindOutWhatIsOwned();
  engine::Task<services::Session> NewSession();  // in place of one that has ended

  Authorizer authorizer_;
  GameServerClient client_;
  std::optional<services::Session> session_;
  services::Account account_;
  engine::Owned<services::Outbox> outbox_;
  std::int64_t lastRequest_ = 0;
  std::set<std::int64_t> held_;  // requests that are going to be asked again
  bool findsOut_ = false;
};

}  // namespace services
