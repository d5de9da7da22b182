/*
 * Works out what the player may claim in a season and how far he has come, from the rewards in its
 * steps. A step marked force_claimable counts as reached and can be claimed without progress, so
 * TotalProgress leaves it out.
 */
#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "game/ads/watch_video.h"
#include "game/season/battle_pass_service.h"

namespace Vantor::BattlePass {

// The first level can be claimed by every player.
static bool IsForAll(const services::SubAchievement& reward) { return Lookup(reward.Properties, "force_claimable"); }
static bool CanBeClaimed(const services::SubAchievement& reward) {
  return !reward.IsClaimed() && (reward.IsCompleted() || IsForAll(reward));
}

bool Pass::Step::IsReached() const { return Free.IsCompleted() || IsForAll(Free); }
bool Pass::Step::NeedsVideo() const {
  return EqualsIgnoringCase(Free.Property("ad_watch"), "true") && Ads::MayOfferVideo(VideoPlace);
}

bool Pass::HasClaims() const {
  return std::ranges::any_of(Steps, [this](const Step& step) {
    return step.Free.CanBeClaimed() || (PremiumPurchased && step.Premium.CanBeClaimed());
  });
}

std::vector<std::string> Pass::ClaimableRewards() const {
  std::vector<std::string> ready;
  for (const Step& step : Steps) {
    // A free reward that needs a video is left out for players without the premium side; for
    // owners it is listed like the others.
    if (CanBeClaimed(step.Free) && (PremiumPurchased || !step.NeedsVideo())) ready.push_back(step.Free.Id);
    if (CanBeClaimed(step.Premium) && PremiumPurchased) ready.push_back(step.Premium.Id);
  }
  return ready;
}

bool Pass::IsCompleted() const {
  return PremiumPurchased &&
         std::ranges::all_of(Steps, [](const Step& one) { return one.Free.IsClaimed() && one.Premium.IsClaimed(); });
}

Pass::Progress Pass::ProgressToNextLevel() const {
  // Level counts the reached steps, so it is also the index of the next one if steps are reached
  // in order: with two of three reached, Steps[2] is the third.
  return IsMaxLevel() ? Progress() : Progress{Steps[Level].Free.Count, Steps[Level].Free.MaxCount};
}

Pass::Progress Pass::TotalProgress() const {
  Progress all;
  for (const Step& step : Steps) {
    if (IsForAll(step.Free)) continue;
    all.Has += step.Free.Count;
    all.Needs += step.Free.MaxCount;
  }
  return all;
}

std::string Pass::Progress::Written() const {
  return Needs > 0 ? Format("{0}/{1}", Has, Needs) : texts->Find("BattlePass_Complete");
}

}  // namespace Vantor::BattlePass
