#include "game/run/flow/revive_offer.h"

#include <nlohmann/json.hpp>

#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/account/wallet.h"
#include "game/ads/applovin_initializer.h"
#include "game/run/flow/end_of_run_config.h"
#include "game/season/battle_pass_service.h"
#include "services/backend/backend_error.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

static constexpr std::string_view ReviveCoin = "reviveCoin";

static IWallet* Purse() { return ServiceLocator::Find<IWallet>(); }

int ReviveOffer::ReviveFreeAmount() const {
  if (!EndOfRunConfig::Exists()) return 0;
  const EndOfRunConfig& config = EndOfRunConfig::Current();
  for (const CriteriaEntry& entry : config.FreeRevivesCriteria()) {
    if (entry.enabled && entry.criteria == FreeReviveCriteria::BattlePassActive) {
      const auto* const season = ServiceLocator::Find<BattlePass::BattlePassService>();
      if (!season || !season->HasPremiumBattlePass()) return 0;
    }
  }
  return config.FreeRevivesAmount();
}

int ReviveOffer::ReviveWithAdAmount() const {
  return EndOfRunConfig::Exists() ? EndOfRunConfig::Current().AdRevivesAmount() : 0;
}

bool ReviveOffer::ShouldShowRevivePopup(int timesRevivedFree, int timesRevivedWithAd) const {
  if (!EndOfRunConfig::Exists() || FinishedRuns() < EndOfRunConfig::Current().NumberOfRunsToUnlock()) return false;
  const auto* const ads = Ads::Find();
  const bool forVideo = ads && ads->ShouldShowRewardedVideo("RV_SaveMe") && timesRevivedWithAd < ReviveWithAdAmount();
  return forVideo || timesRevivedFree < ReviveFreeAmount() || ReviveCoins() > 0;
}

int ReviveOffer::ReviveCoins() {
  const IWallet* const purse = Purse();
  return purse ? purse->GetCurrencyAmount(ReviveCoin) : 0;
}

Task<bool> ReviveOffer::SpendReviveCoin(std::string request) {
  auto* const player = VNTPlayerData::Instance();
  if (!player) co_return false;
  std::exception_ptr refusal, noAnswer;
  try {
    if (co_await player->Wallet().Pay({.Currencies = {{std::string(ReviveCoin), -1}}, .RequestId = request}))
      co_return true;
  } catch (const services::BackendError&) {
    refusal = std::current_exception();
  } catch (const Unreachable&) {
    noAnswer = std::current_exception();
  }
  if (refusal) {
    co_await player->Wallet().RefreshWallet();  // the purse has shown a coin that the backend does not have
    std::rethrow_exception(refusal);
  }
  // An earlier press may have paid without an answer. Then the purse has one coin less by now, perhaps none.
  auto& server = Services().Resolve<NakamaSystem>();
  const bool isPaid = (co_await server.Ask("isBooked", {{"id", request}})).value("booked", false);
  if (!isPaid && noAnswer) std::rethrow_exception(noAnswer);
  co_return isPaid;
}

}  // namespace Vantor
