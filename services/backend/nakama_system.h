#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <set>

#include "engine/data/event.h"
#include "services/backend/backend_system.h"
#include "services/backend/change.h"
#include "services/backend/game_server_client.h"

namespace services {

class Outbox;

// The core of the backend. Holds the session of the signed-in player, and sends every change of what the player owns.
class NakamaSystem final : public BackendSystem {
 public:
  using Authorizer = std::function<engine::Task<Session>(GameServerClient& client)>;

  NakamaSystem(Connection& connection, Authorizer authorizer);
  ~NakamaSystem() override;
  const std::string& Name() const override;

  GameServerClient& Client() { return client_; }
  // Null before the sign-in. It ends after a day: Ask and Refresh renew it, requests of Client() do not.
  const services::Session* Session() const { return session_ ? &*session_ : nullptr; }
  std::string UserId() const { return session_ ? session_->UserId : std::string(); }
  const services::Account& Account() const { return account_; }
  // The session ended, and signing in again led to another account. Its data are loaded at the next start of the game;
  // until then the backend is not asked any more.
  bool HasPlayerChanged() const { return hasPlayerChanged_; }
  bool IsAccountGone() const { return session_ && session_->UserId == deletedAccount_; }  // deleted on another device
  void ForgetAccount(const std::string& deleted);  // drops the requests that wait for a deleted account

  engine::Task<> Initialize() override;
  // Reads the account again, and the wallet and items that another device may have changed. Throws if the backend is
  // offline.
  engine::Task<> Refresh() override;

  // When the task ends, the inventory and the wallet show the new state, and their observers have been called.
  engine::Task<ChangeResult> Apply(Change change);
  // For what is earned or spent during play. The backend books it exactly once, even if the game ends or the connection
  // breaks first. The task ends with the backend's answer, however late.
  engine::Task<> ApplySurely(const Change& change);
  nlohmann::ordered_json Prepare(const Change& change) const;  // the request of ApplySurely: see Outbox::Prepare

  // Call it when this device may know only old data, as after a refusal, a request without an answer, which may be
  // booked, or a video that was reported late. Loads wallet and items as soon as the backend is online and the outbox
  // is empty, for which it waits half a minute at most. Calls in the meantime get the same task.
  engine::Task<> LoadAnew();
  engine::Event<> LoadedAnew;  // load all other data, too

  engine::Event<const services::Session&> SessionUpdated;  // raised when the session was renewed during the game
  engine::Event<> DeletionTold;  // raise it once the player has answered the message that his account was deleted

  // ---- for the other parts of the backend ----

  services::Outbox& Outbox() const { return *outbox_; }
  static constexpr const char* ChangeMade = "change";  // the procedure of Apply and ApplySurely

  // What a change has altered. First every part of the backend updates its copy (Booked), then every part calls its
  // observers (Settled), so that no observer sees half of a change.
  struct Booking {
    std::optional<Amounts> Wallet;  // all balances; empty if they are unchanged
    std::vector<std::shared_ptr<const IInventoryItem>> Items;  // new and changed items
    std::vector<std::string> Gone;  // instance ids of items that the player no longer has
    bool AllItems = false;  // `Items` holds all items of the player
    std::string RequestId;  // request id of the change
  };
  engine::Event<const Booking&> Booked;
  engine::Event<const Booking&> Settled;

  // Updates all copies from the answer: raises Booked, then Settled.
  void TakeOver(const nlohmann::ordered_json& answer, std::string requestId);

  // Asks as the signed-in player. Without a sensible answer the request is repeated up to five times, with growing
  // pauses. Later requests wait meanwhile, so that the order is kept. A shared service is asked once here:
  // RemoteService repeats what is worth it, and other requests may go on.
  engine::Task<nlohmann::ordered_json> Ask(std::string procedure, nlohmann::ordered_json arguments);

 private:
  engine::Task<> RenewSession();  // all requests wait for the same renewal, since it may ask the player
  engine::Task<> ReplaceSession();
  engine::Task<> Load();
  void ThrowIfPlayerHasChanged() const;

  Authorizer authorizer_;
  GameServerClient client_;
  std::optional<services::Session> session_;
  services::Account account_;
  std::optional<engine::Task<>> renewal_;  // the latest renewal of the session
  bool hasPlayerChanged_ = false;
  std::string deletedAccount_;  // user id
  engine::Owned<services::Outbox> outbox_;
  std::int64_t lastRequest_ = 0;
  std::set<std::int64_t> held_;  // numbers of requests that are being repeated; later requests wait for them
  std::optional<engine::Task<>> loading_;  // the latest one of LoadAnew
};

}  // namespace services
