/*
 * Keeps the player's achievements twice: answered_ is what the backend said last, and all_ adds
 * the progress that still waits in the outbox. An answer replaces the first and rebuilds the
 * second, while a change in the outbox only rebuilds the second; both ways end with Changed.
 * Update and Reach hand their requests to the outbox. Exchange, Claim and ClaimFormer ask the
 * backend directly and change nothing here before its answer has come.
 */
#include "services/backend/achievements_system.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/math/share.h"
#include "engine/text/guid.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/outbox.h"

namespace services {

// ---- one achievement ----

std::string SubAchievement::Property(std::string_view name) const {
  const std::string* const value = Lookup(Properties, name);
  return value ? *value : "";
}
bool Achievement::HasClaimableSubAchievements() const {
  return std::ranges::any_of(SubAchievements, &SubAchievement::CanBeClaimed);
}
float Achievement::GetNormalizedProgress() const { return engine::ShareOf(Count, MaxCount); }

// Works on its own copy of `amount` and changes no counts. With 10 to give, steps that lack 3 and
// 5 get 3 and 5, and the achievement gets the remaining 2 if it has room for them. What does not
// fit there either is dropped.
Amounts Achievement::CalculateSubAchievementUpdates(std::int64_t amount) const {
  Amounts updates;
  const auto fill = [&](const SubAchievement& part) {
    const std::int64_t taken = std::min(part.MaxCount - part.Count, amount);
    // Skips full parts and stops giving once nothing is left. If Count were above MaxCount,
    // `taken` would be negative, and subtracting it would make the amount grow.
    if (taken <= 0) return;
    updates.emplace_back(part.Id, taken);
    amount -= taken;
  };
  for (const SubAchievement& step : SubAchievements) fill(step);
  fill(*this);
  return updates;
}

// ---- all achievements ----

static constexpr const char *ProgressMade = "updateAchievements", *RewardsClaimed = "claimAchievements";

AchievementsSystem::AchievementsSystem(NakamaSystem& server) : server_(&server) {
  server.LoadedAnew.Add(this, [this] { RefreshIfReachable(); });
  server.Outbox().Answered.Add(this,
                               [this](const std::string& procedure, const std::string& request, const Json& answer) {
                                 // What a claim brought is shown by the page that claims it.
                                 if (procedure == ProgressMade) server_->TakeOver(answer, request);
                                 // Claims come through the outbox too, when they were made by
                                 // PrepareClaim. Their answers also carry the list of
                                 // achievements.
                                 if (procedure == ProgressMade || procedure == RewardsClaimed)
                                   TakeOver(answer.at("achievements"));
                               });
  server.Outbox().WaitingChanged.Add(this, &AchievementsSystem::AddUnansweredProgress);
}
const std::string& AchievementsSystem::Name() const {
  static const std::string name = "Achievements system";
  return name;
}

// The answer holds the whole list and replaces the old one; nothing is merged, so an achievement
// that it lacks is gone.
void AchievementsSystem::TakeOver(const Json& achievements) {
  answered_ = AchievementsFrom(achievements);
  AddUnansweredProgress();
}

// Progress in the outbox is shown before the backend has booked it, also while the device is offline.
void AchievementsSystem::AddUnansweredProgress() {
  // Starts from the booked state each time. Adding to the previous all_ would count a request
  // again whenever the outbox changes.
  all_ = answered_;
  server_->Outbox().EachWaiting(ProgressMade, [this](const Json& request) {
    // ArgumentsOf leaves out `began` when it is 0, meaning now. The largest number stands in for
    // it, so that the comparison with Begins below never skips such a request.
    const std::int64_t began = request.value("began", std::numeric_limits<std::int64_t>::max());
    const Json& progress = request.at("progress");
    const Json reached = request.value("reached", Json::object());
    const auto add = [&](SubAchievement& part) {
      // First raises the count to the reached total, then adds the progress, then caps it. With
      // Count 4, reached 7, progress 2 and MaxCount 8 this gives 7, then 9, and so 8.
      const std::int64_t count = std::max(part.Count, reached.value(part.Id, std::int64_t{0}));
      part.Count = std::min(part.MaxCount, count + progress.value(part.Id, std::int64_t{0}));
    };
    for (Achievement& achievement : all_) {
      // Progress from before the start of this day or season belongs to an earlier one and must
      // not show up in the new count.
      if (began < achievement.Begins) continue;
      add(achievement);
      for (SubAchievement& step : achievement.SubAchievements) add(step);
    }
  });
  Changed();
}

// The pointer leads into all_, which is rebuilt with each answer and each change in the outbox. Do
// not keep it across a co_await; look it up again. The same holds for Find.
const Achievement* AchievementsSystem::FindByCategory(std::string_view category) const {
  const auto found = std::ranges::find(all_, category, &Achievement::Category);
  return found == all_.end() ? nullptr : &*found;
}

const SubAchievement* AchievementsSystem::Find(std::string_view id) const {
  for (const Achievement& achievement : all_) {
    if (achievement.Id == id) return &achievement;
    const auto step = std::ranges::find(achievement.SubAchievements, id, &SubAchievement::Id);
    if (step != achievement.SubAchievements.end()) return &*step;
  }
  return nullptr;
}

engine::Task<> AchievementsSystem::Initialize() {
  co_await Refresh();
  // Reached only if Refresh did not throw.
  initialized_ = true;
}
engine::Task<> AchievementsSystem::Refresh() { TakeOver(co_await server_->Ask("achievements", Json::object())); }

static Json ArgumentsOf(const Amounts& progress, std::int64_t began, const std::string& request) {
  Json arguments = ToJson(Change{.RequestId = request});
  arguments["progress"] = ToJson(progress);
  if (began > 0) arguments["began"] = began;
  return arguments;
}

// No coroutine: the JSON is built before this returns, so the task does not refer to the
// parameters. Prepare uses the same ArgumentsOf, so both describe a request alike.
engine::Task<> AchievementsSystem::Update(Amounts progress, std::int64_t began, std::string request) {
  return server_->Outbox().Send(ProgressMade, ArgumentsOf(progress, began, request));
}
Json AchievementsSystem::Prepare(const Amounts& progress, std::int64_t began, const std::string& request) const {
  return server_->Outbox().Prepare(ProgressMade, ArgumentsOf(progress, began, request));
}

engine::Task<> AchievementsSystem::Reach(Amounts counts) {
  Json request = ToJson(Change{});
  // AddUnansweredProgress reads "progress" with at(), which throws if the member is missing. So it
  // is sent even though it is empty.
  request["progress"] = Json::object();
  request["reached"] = ToJson(counts);
  return server_->Outbox().Send(ProgressMade, std::move(request));
}

engine::Task<> AchievementsSystem::Exchange(Amounts progress, Amounts paid) {
  Json request = ToJson(Change{.Currencies = std::move(paid), .RequestId = engine::Guid::Random().ToString()});
  request["progress"] = ToJson(progress);
  // If this throws, both calls of TakeOver are skipped, and the achievements and the purse stay as
  // they were.
  const Json answer = co_await server_->Ask(ProgressMade, std::move(request));
  TakeOver(answer.at("achievements"));
  server_->TakeOver(answer, {});
}

static Json ClaimOf(const std::vector<std::string>& ids, const Amounts& progress, const std::string& request) {
  return {{"ids", ids}, {"progress", ToJson(progress)}, {"request", request}};
}
Json AchievementsSystem::PrepareClaim(const std::string& id, const std::string& request) const {
  return server_->Outbox().Prepare(RewardsClaimed, ClaimOf({id}, {}, request));
}

engine::Task<GrantedReward> AchievementsSystem::Claim(std::vector<std::string> ids, Amounts progress,
                                                      std::string request) {
  if (request.empty()) request = engine::Guid::Random().ToString();
  // Keeps the refusal beyond the handler, because C++ allows no co_await inside a catch block and
  // Refresh has to be awaited.
  std::optional<BackendError> refusal;
  try {
    co_return GrantedFrom(co_await AskForRewards(RewardsClaimed, ClaimOf(ids, progress, request)));
  } catch (const BackendError& refused) {
    // 409 is the HTTP status for a conflict, the one case in which another device may have claimed
    // first. Other errors go straight to the caller.
    if (refused.Status != 409) throw;
    refusal = refused;
  }
  co_await Refresh();
  // After the refresh, a single claimed id is enough: if "a" is open and "b" is claimed, the
  // caller gets TakenAlready. If none is claimed, the conflict had another cause and the first
  // refusal is thrown.
  for (const std::string& id : ids)
    if (const SubAchievement* const one = Find(id); one && one->IsClaimed())
      throw TakenAlready(refusal->Status, refusal->what());
  throw *refusal;
}
engine::Task<AchievementsSystem::FormerClaims> AchievementsSystem::ClaimFormer(std::string steps, std::string request) {
  const Json answer =
      co_await AskForRewards("claimFormerAchievements", {{"steps", std::move(steps)}, {"request", std::move(request)}});
  co_return {answer.at("reward").value("claimed", std::vector<std::string>()), GrantedFrom(answer)};
}

// The common path of Claim and ClaimFormer. The server object takes the answer before the
// achievements do, so it has already seen the reward when Changed fires.
engine::Task<Json> AchievementsSystem::AskForRewards(std::string procedure, Json request) {
  Json answer;
  try {
    answer = co_await server_->Ask(std::move(procedure), std::move(request));
  } catch (const BackendError&) {
    RefreshIfReachable();  // an earlier claim may have been booked without an answer
    throw;
  }
  server_->TakeOver(answer, {});
  TakeOver(answer.at("achievements"));
  co_return answer;
}

}  // namespace services
