#include "services/backend/achievements_system.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/text/guid.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace services {

const std::string& AchievementsSystem::Name() const {
  static const std::string name = "Achievements system";
  return name;
}

Amounts Achievement::CalculateSubAchievementUpdates(std::int64_t amount) const {
  Amounts updates;
  const auto fill = [&](const SubAchievement& part) {
    const std::int64_t taken = std::min(part.MaxCount - part.Count, amount);
    if (taken <= 0) return;
    updates.emplace_back(part.Id, taken);
    amount -= taken;
  };
  for (const SubAchievement& step : SubAchievements) fill(step);
  fill(*this);
  return updates;
}

void AchievementsSystem::TakeOver(const Json& answer) {
  all_ = AchievementsFrom(answer);
  Changed();
}

const Achievement* AchievementsSystem::FindByCategory(std::string_view category) const {
  const auto found = std::ranges::find(all_, category, &Achievement::Category);
  return found == all_.end() ? nullptr : &*found;
}

engine::Task<> AchievementsSystem::Initialize() {
  co_await Refresh();
  initialized_ = true;
}
engine::Task<> AchievementsSystem::Refresh() { TakeOver(co_await server_->Ask("achievements", Json::object())); }

engine::Task<> AchievementsSystem::Update(Amounts progress, Amounts paid) {
  Json request = ToJson(Change{.Currencies = std::move(paid), .RequestId = engine::Guid::Random().ToString()});
  request["progress"] = ToJson(progress);
  const Json answer = co_await server_->Ask("updateAchievements", std::move(request));
  TakeOver(answer.at("achievements"));
  server_->TakeOver(answer, {});
}

engine::Task<GrantedReward> AchievementsSystem::Claim(std::vector<std::string> ids, Amounts progress) {
  Json request = {
      {"request", engine::Guid::Random().ToString()}, {"ids", std::move(ids)}, {"progress", ToJson(progress)}};
  Json answer;
  try {
    answer = co_await server_->Ask("claimAchievements", std::move(request));
  } catch (const BackendError&) {
    Refresh();  // what cannot be claimed may have been, without an answer
    throw;
  }
  server_->TakeOver(answer, {});
  TakeOver(answer.at("achievements"));
  co_return GrantedFrom(answer);
}

}  // namespace services
