/*
 * Answers whether a fallen runner may get up again, and pays for a revive with a coin. The limits
 * come from the live settings and the revives already used from the caller, so nothing is
 * remembered here between calls. WaysAfter joins them with the videos and the purse, and
 * ShouldShowRevivePopup builds on it. SpendReviveCoin settles each payment by its request id.
 */
#include "game/run/flow/revive_offer.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/ads/applovin_initializer.h"
#include "game/run/flow/end_of_run_config.h"
#include "game/season/battle_pass_service.h"
#include "services/backend/backend_error.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

static constexpr std::string_view ReviveCoin = "reviveCoin";

int ReviveOffer::ReviveFreeAmount() const {
  const EndOfRunConfig& config = EndOfRunConfig::Current();
  // The amount drops to 0 only if an enabled entry asks for the battle pass and the player lacks
  // the premium one.
  const bool isForPass = std::ranges::any_of(config.FreeRevivesCriteria(), [](const CriteriaEntry& entry) {
    return entry.enabled && entry.criteria == FreeReviveCriteria::BattlePassActive;
  });
  const bool hasPass = Services().Resolve<BattlePass::BattlePassService>().HasPremiumBattlePass();
  return isForPass && !hasPass ? 0 : config.FreeRevivesAmount();
}

int ReviveOffer::ReviveWithAdAmount() const { return EndOfRunConfig::Current().AdRevivesAmount(); }

ReviveOffer::Ways ReviveOffer::WaysAfter(int timesRevivedFree, int timesRevivedWithAd) const {
  return {.Free = timesRevivedFree < ReviveFreeAmount(),
          .ForVideo = timesRevivedWithAd < ReviveWithAdAmount() && Ads::Find()->ShouldShowRewardedVideo("RV_SaveMe"),
          .Coins = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount(ReviveCoin)};
}

bool ReviveOffer::ShouldShowRevivePopup(int timesRevivedFree, int timesRevivedWithAd) const {
  return FinishedRuns() >= EndOfRunConfig::Current().NumberOfRunsToUnlock() &&
         WaysAfter(timesRevivedFree, timesRevivedWithAd).Any();
}

Task<bool> ReviveOffer::SpendReviveCoin(std::string request) {
  VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  // Failures are stored because co_await is not allowed inside a catch block, and both kinds need
  // another wait.
  std::exception_ptr refusal, noAnswer;
  try {
    if (co_await purse.Pay({.Currencies = {{std::string(ReviveCoin), -1}}, .RequestId = request})) co_return true;
  } catch (const services::BackendError&) {
    refusal = std::current_exception();
  } catch (const Unreachable&) {
    noAnswer = std::current_exception();
  }
  if (refusal) {
    co_await purse.RefreshWallet();  // the purse has shown a coin that the backend does not have
    std::rethrow_exception(refusal);
  }
  // An earlier press may have paid without an answer. Then the purse has one coin less by now, perhaps none.
  auto& server = Services().Resolve<NakamaSystem>();
  // Reached when Pay returned false or got no answer. A booked id counts as paid in both cases; an
  // unbooked one gives false after the former and rethrows after the latter.
  const bool isPaid = (co_await server.Ask("isBooked", {{"id", request}})).value("booked", false);
  if (!isPaid && noAnswer) std::rethrow_exception(noAnswer);
  co_return isPaid;
}

}  // namespace Vantor
