#include "services/local/achievements.h"

#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace services {

static constexpr std::int64_t Season = 28 * Day;

Achievements::Achievements(Database& database, Rewards& rewards, Belongings& belongings)
    : database_(database), belongings_(belongings), rewards_(rewards) {
  database_.Do(
      "CREATE TABLE IF NOT EXISTS achievements (user TEXT, id TEXT, count INTEGER, claimed INTEGER, period INTEGER, "
      "PRIMARY KEY (user, id))");
  ReadEach("achievements.json", ReadAuthored("achievements", Json::array()),
           [this](const std::string&, Json achievement) {
             achievement.emplace("steps", Json::array());
             const std::string resets = achievement.value("resets", "");
             const auto prepare = [&](Json& part) {  // steps start over with the whole
               part["resets"] = resets;
               part["progress"] = part["claimed"] = 0;
               part["reward"] = ToJson(rewards_.Open(part.value("reward", Json::object())));
             };
             prepare(achievement);
             for (Json& step : achievement["steps"]) prepare(step);
             AchievementsFrom(Json::array({achievement}));  // as the game will
             authored_.push_back(std::move(achievement));
           });
}

void Achievements::TakeAll(const std::string& user) { database_.Do("DELETE FROM achievements WHERE user = ?", user); }

const Json* Achievements::Find(const std::string& id) const {
  for (const Json& achievement : authored_) {
    if (achievement["id"] == id) return &achievement;
    for (const Json& step : achievement["steps"])
      if (step["id"] == id) return &step;
  }
  return nullptr;
}

std::int64_t Achievements::PeriodOf(const std::string& user, const Json& achievement, std::int64_t now) {
  const std::string resets = achievement.value("resets", "");
  if (resets == "daily") return now / Day;
  if (resets != "season") return 0;
  Rows row = database_.Ask("SELECT created FROM users WHERE id = ?", user);
  return row.Next() ? (now / Day - row.Int(0) / Day) * Day / Season : 0;
}

Achievements::Progress Achievements::Of(const std::string& user, const Json& achievement, std::int64_t now) {
  Rows row = database_.Ask("SELECT count, claimed, period FROM achievements WHERE user = ? AND id = ?", user,
                           achievement["id"].get<std::string>());
  if (!row.Next() || row.Int(2) != PeriodOf(user, achievement, now)) return {};
  return {row.Int(0), row.Int(1)};
}

void Achievements::Store(const std::string& user, const Json& achievement, const Progress& progress, std::int64_t now) {
  database_.Do("INSERT OR REPLACE INTO achievements VALUES (?, ?, ?, ?, ?)", user, achievement["id"].get<std::string>(),
               progress.Count, progress.ClaimTime, PeriodOf(user, achievement, now));
}

Json Achievements::All(const std::string& user, std::int64_t now) {
  Json all = authored_;
  const auto fill = [&](Json& achievement) {
    const Progress progress = Of(user, achievement, now);
    achievement["progress"] = progress.Count;
    achievement["claimed"] = progress.ClaimTime;
  };
  for (Json& achievement : all) {
    fill(achievement);
    for (Json& step : achievement["steps"]) fill(step);
  }
  return all;
}

void Achievements::Add(const std::string& user, const Json& progress, std::int64_t now) {
  for (const auto& [id, amount] : progress.items()) {
    const Json* achievement = Find(id);
    if (!achievement) throw BackendError(404, "There is no achievement " + id);
    const std::int64_t added = amount, target = achievement->value("count", std::int64_t{0});
    if (added < 0) throw BackendError(400, id + ": progress never goes back");
    Progress reached = Of(user, *achievement, now);
    reached.Count = std::min(target, reached.Count + std::min(added, target));
    Store(user, *achievement, reached, now);
  }
}

Json Achievements::Update(const std::string& user, const Json& arguments, std::int64_t now) {
  if (!belongings_.Knows(user, arguments.at("request"))) Add(user, arguments.at("progress"), now);
  Json answer = belongings_.Apply(user, arguments);
  answer["achievements"] = All(user, now);
  return answer;
}

Json Achievements::Claim(const std::string& user, const Json& arguments, std::int64_t now) {
  Json answer = belongings_.Give(user, ToJson(Change{.RequestId = arguments.at("request")}), [&](Json&) {
    Add(user, arguments.at("progress"), now);
    Json gifts = Json::array();
    for (const Json& id : arguments.at("ids")) {
      const Json* achievement = Find(id);
      if (!achievement) throw BackendError(404, "There is no achievement " + id.get<std::string>());
      Progress progress = Of(user, *achievement, now);
      if (progress.Count < achievement->value("count", std::int64_t{0}) || progress.ClaimTime > 0)
        throw BackendError(409, id.get<std::string>() + " cannot be claimed");
      progress.ClaimTime = now;
      Store(user, *achievement, progress, now);
      gifts.push_back((*achievement)["reward"]);
    }
    return rewards_.Draw(gifts, [&](const std::string& id) { return belongings_.Has(user, id); });
  });
  answer["achievements"] = All(user, now);
  return answer;
}

}  // namespace services
