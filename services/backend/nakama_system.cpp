/*
 * Sends requests as the signed-in player and spreads what they have changed. Ask waits for older
 * requests that are being repeated, adds the session's token, renews the session after a 401 and
 * repeats tries that got no answer. Answers that carry wallet or items, including those of the
 * outbox, go to TakeOver, which turns them into one Booking for the other systems. Initialize must
 * have set the session first, or Ask throws. Once another player has signed in, Ask refuses to
 * send anything.
 */
#include "services/backend/nakama_system.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/text/guid.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/outbox.h"

namespace services {

static constexpr int MostRetries = 5;
// Five retries wait 0.5, 1, 2, 2 and 2 seconds, 7.5 in all.
static constexpr double FirstRetryPause = 0.5, LongestRetryPause = 2;  // seconds

NakamaSystem::NakamaSystem(Connection& connection, Authorizer authorizer)
    : authorizer_(std::move(authorizer)), client_(connection), outbox_(engine::MakeOwned<services::Outbox>(*this)) {
  outbox_->Answered.Add(this, [this](const std::string& procedure, const std::string& request, const Json& answer) {
    if (procedure == ChangeMade) TakeOver(answer, request);
  });
}
NakamaSystem::~NakamaSystem() = default;
const std::string& NakamaSystem::Name() const {
  static const std::string name = "Game server system";
  return name;
}

engine::Task<> NakamaSystem::Initialize() {
  session_ = co_await authorizer_(client_);
  initialized_ = true;
  // Comes after the sign-in, because the outbox picks the requests by user id and sends them
  // through Ask, which needs a session.
  outbox_->SendWaitingRequests();
}

engine::Task<> NakamaSystem::Refresh() {
  co_await client_.Connection().CheckConnection();
  // One request for all, since the player waits for the answer before each run.
  const Json answer = co_await Ask("account", {{"owned", client_.Connection().IsShared()}});
  account_ = AccountFrom(answer);
  if (answer.contains("all")) TakeOver(answer, {});
}

engine::Task<Json> NakamaSystem::Ask(std::string procedure, Json arguments) {
  if (!session_) throw engine::InvalidOperation("Nobody is signed in.");
  ThrowIfPlayerHasChanged();
  struct Hold {
    std::set<std::int64_t>& All;
    std::int64_t Number;
    ~Hold() { All.erase(Number); }
  };
  // The destructor takes the number out of held_ on return and on throw alike; a number left there
  // would block all later requests for good. The number enters held_ only after a failed try.
  // While 3 is held, 4 and 5 wait here, but 2 may go.
  const Hold hold{held_, ++lastRequest_};
  co_await engine::Until([&] { return held_.empty() || *held_.begin() > hold.Number; });

  const bool mayChangeBag = MayChangeBag(procedure, arguments);
  // A purchase may need what the outbox still holds, such as the coins of the last run.
  const Connection& connection = client_.Connection();
  // Requests of the outbox come through Ask too. They have waited for their turn there already, so
  // an id that it knows skips this wait.
  if (mayChangeBag && connection.IsShared() && connection.Online() && !outbox_->Knows(arguments["request"]))
    co_await outbox_->WaitForTurn(arguments);
  double pause = FirstRetryPause;
  bool isUnanswered = false;
  std::string refusedToken;  // the backend has answered 401 to it
  for (int tries = 0;; ++tries) {
    std::string token;
    bool signedOut = false;
    // Returns whether to try again. On giving up, a request that may have been booked starts a
    // reload, which is not awaited here.
    const auto retryOrReload = [&] {
      if (tries == MostRetries || !client_.Connection().Online() || client_.Connection().IsShared()) {
        if (mayChangeBag) LoadAnew();
        return false;
      }
      engine::Log("[Retry] " + procedure + ": " + std::to_string(tries + 1) + " of " + std::to_string(MostRetries));
      return true;
    };
    try {
      // With another token than the refused one, another request has renewed the session already.
      if (session_->AuthToken == refusedToken) co_await RenewSession();
      // A copy, since another request may replace the session during the wait, and refusedToken
      // must name the token that was really sent.
      token = session_->AuthToken;
      co_return Checked(procedure, co_await client_.Connection().Ask(procedure, arguments, token));
    } catch (const BackendError& refused) {
      if (hasPlayerChanged_) throw;
      // Only the first 401 leads to a renewal. A second one, to the new token, is treated like
      // other refusals, so this cannot go round in circles.
      signedOut = refused.Status == 401 && refusedToken.empty();
      if (signedOut) refusedToken = token;
      // A fault of the backend does not tell whether an earlier try without an answer was booked.
      const bool isUnknown = isUnanswered && !refused.IsFinal();
      if (refused.IsFinal() && mayChangeBag) LoadAnew();
      if (!signedOut && !(isUnknown && retryOrReload())) throw;
    } catch (const Unreachable&) {
      isUnanswered = true;
      if (!retryOrReload()) throw;
    }
    // The waiting is done down here because C++ allows no co_await inside a catch block. After a
    // 401 the next try follows without a pause.
    held_.insert(hold.Number);
    if (signedOut) continue;
    co_await engine::RealSeconds(pause);
    pause = std::min(2 * pause, LongestRetryPause);
  }
}

void NakamaSystem::ThrowIfPlayerHasChanged() const {
  if (hasPlayerChanged_) throw BackendError(401, IsAccountGone() ? "The account is gone." : "The player has changed.");
}

engine::Task<> NakamaSystem::RenewSession() {
  ThrowIfPlayerHasChanged();
  // A finished renewal is not used again, even if it failed: the next refused token starts
  // another.
  if (!renewal_ || renewal_->Done()) renewal_ = ReplaceSession();
  return *renewal_;
}

engine::Task<> NakamaSystem::ReplaceSession() {
  std::optional<services::Session> anew;
  try {
    anew = co_await client_.Renew(*session_);
  } catch (const BackendError& refused) {
    if (refused.Status != 401) throw;  // 401: the refresh token has expired, as after months of sleep
  }
  if (!anew) anew = co_await authorizer_(client_);
  // The loaded data belong to the first player.
  hasPlayerChanged_ = anew->UserId != session_->UserId;
  // Throws before session_ is replaced, so UserId() still names the player whose data are loaded.
  ThrowIfPlayerHasChanged();
  session_ = anew;
  SessionUpdated(*session_);
}

void NakamaSystem::ForgetAccount(const std::string& deleted) {
  deletedAccount_ = deleted;
  outbox_->DropRequestsOf(deleted);
}

engine::Task<ChangeResult> NakamaSystem::Apply(Change change) {
  // The id is set before Ask, so that all repeats carry the same one and the backend can tell that
  // they are one change.
  if (change.RequestId.empty()) change.RequestId = engine::Guid::Random().ToString();
  const Json answer = co_await Ask(ChangeMade, ToJson(change));
  TakeOver(answer, change.RequestId);
  co_return ChangeResult{answer.at("granted").get<std::vector<std::string>>()};
}

engine::Task<> NakamaSystem::LoadAnew() {
  if (!loading_ || loading_->Done()) loading_ = Load();
  return *loading_;
}

engine::Task<> NakamaSystem::Load() {
  bool isDone = false;
  // The pauses are 1, 2, 4, 8, 16, 32 and then 60 seconds. Rounds that find the backend offline
  // lengthen them too, and a refusal or a missing answer just leads to the next round.
  for (double pause = 1; !isDone; pause = std::min(2 * pause, 60.0)) {
    co_await client_.Connection().PauseBeforeRetry(pause);
    if (!client_.Connection().Online()) continue;
    // The wallet may hold what the outbox has sent without an answer, and the purse would count that twice.
    co_await outbox_->WaitUntilBooked();
    try {
      TakeOver(co_await Ask("account", {{"owned", true}}), "");
      isDone = true;
      LoadedAnew();
    } catch (const Unreachable&) {
    } catch (const BackendError&) {
    }
  }
}

// Not a coroutine: the change becomes JSON before the function returns, so the reference need not
// outlive the call.
engine::Task<> NakamaSystem::ApplySurely(const Change& change) { return outbox_->Send(ChangeMade, ToJson(change)); }
Json NakamaSystem::Prepare(const Change& change) const { return outbox_->Prepare(ChangeMade, ToJson(change)); }

void NakamaSystem::TakeOver(const Json& answer, std::string requestId) {
  Booking booking{.RequestId = std::move(requestId)};
  if (answer.contains("wallet")) booking.Wallet = AmountsFrom(answer["wallet"]);
  booking.AllItems = answer.contains("all");
  // An answer with "all" replaces the whole bag, one with "items" only patches it. If it has
  // neither, at() throws before an event is raised, and all copies stay as they were.
  for (const Json& item : answer.at(booking.AllItems ? "all" : "items")) booking.Items.push_back(ItemFrom(item));
  if (answer.contains("gone")) booking.Gone = answer["gone"].get<std::vector<std::string>>();
  Booked(booking);
  Settled(booking);
}

}  // namespace services
