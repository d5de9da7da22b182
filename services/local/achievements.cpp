#include "services/local/achievements.h"

#include <algorithm>
#include <map>
#include <vector>

#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace services {

static constexpr std::int64_t Season = 28 * Day;
// A run that began earlier counts for the day a year ago: one request pays all days since, and must stay small.
static constexpr std::int64_t LongestAway = 365 * Day;

// Each day and each season has rows of its own, so turning the clock back never pays a second time.
Achievements::Achievements(Database& database, const Catalogue& catalogue, Rewards& rewards, Belongings& belongings)
    : database_(database), belongings_(belongings), rewards_(rewards) {
  database_.MakeTables(
      {"progress (user TEXT, id TEXT, period INTEGER, count INTEGER, claimed INTEGER, "
       "PRIMARY KEY (user, id, period))"});
  if (database_.HasTable("achievements")) {  // earlier versions had this table
    database_.Do(
        "INSERT INTO progress SELECT user, id, period, count, claimed FROM achievements WHERE true ON CONFLICT DO "
        "NOTHING");
    database_.Do("DROP TABLE achievements");
  }
  ReadEach("achievements.json", catalogue.File("achievements"), [this](const std::string&, Json achievement) {
    achievement.emplace("steps", Json::array());
    const std::string resets = achievement.value("resets", "");
    const auto prepare = [&](Json& part) {  // steps start over together with their achievement
      part["resets"] = resets;
      part["progress"] = part["claimed"] = 0;
      part["reward"] = ToJson(rewards_.Open(part.value("reward", Json::object())));
    };
    prepare(achievement);
    const std::string otherSide = achievement.value("text", Json::object()).value("premium_item_id", "");
    for (Json& step : achievement["steps"]) {
      prepare(step);
      if (step["id"].get_ref<const std::string&>().ends_with("_Premium")) step["needs"] = otherSide;
    }
    AchievementsFrom(Json::array({achievement}));  // throws if the game could not read it
    seasons_ = std::max(seasons_, AmountFrom(achievement, "season") + 1);
    authored_.push_back(std::move(achievement));
  });
  ReadEach("live_events.json", catalogue.File("live_events"), [this](const std::string&, Json event) {
    AmountFrom(event, "days");
    AmountFrom(event, "after_days");
    event.at("name").get_ref<const std::string&>();
    event["value"] = event.at("value").dump();
    events_.push_back(std::move(event));
  });
}

void Achievements::DeleteAll(const std::string& user) { database_.DeleteRowsOf(user, {"progress"}); }

void Achievements::Forget(const std::string& user, const std::string& category) {
  for (const Json& achievement : authored_) {
    if (!category.empty() && achievement["category"] != category) continue;
    database_.Do("DELETE FROM progress WHERE user = ? AND id = ?", user, achievement["id"].get<std::string>());
    for (const Json& step : achievement["steps"])
      database_.Do("DELETE FROM progress WHERE user = ? AND id = ?", user, step["id"].get<std::string>());
  }
}

const Json& Achievements::Find(const std::string& id) const {
  for (const Json& achievement : authored_) {
    if (achievement["id"] == id) return achievement;
    for (const Json& step : achievement["steps"])
      if (step["id"] == id) return step;
  }
  throw BackendError(404, "There is no achievement " + id);
}

// ---- days and seasons ----

// If the device's clock was years ahead when the account was made, the first season would otherwise never end.
std::int64_t Achievements::FirstDay(const std::string& user, std::int64_t when) {
  Rows row = database_.Ask("SELECT created FROM users WHERE id = ?", user);
  const std::int64_t created = row.Next() ? row.Int(0) : when;
  if (created > when) database_.Do("UPDATE users SET created = ? WHERE id = ?", when, user);
  return std::min(created, when) / Day * Day;
}

Achievements::Period Achievements::PeriodOf(const std::string& user, const Json& achievement, std::int64_t when) {
  const std::string resets = achievement.value("resets", "");
  const std::int64_t length = resets == "daily" ? Day : resets == "season" ? Season : 0;
  if (length == 0) return {};
  const std::int64_t first = resets == "season" ? FirstDay(user, when) : 0;
  const std::int64_t number = (when - first) / length;
  return {number, first + number * length, first + (number + 1) * length};
}

// Once all events are over, the one that ended last is still listed: a player who was away for a year finds the last
// season, and through it all former ones.
Json Achievements::LiveEvents(const std::string& user, std::int64_t now) {
  Json open = Json::array(), last;
  for (const Json& event : events_) {
    const std::int64_t begins = FirstDay(user, now) + AmountFrom(event, "after_days") * Day;
    const std::int64_t ends = begins + AmountFrom(event, "days") * Day;
    if (begins > now) continue;
    const Json listed = {{"name", event["name"]}, {"value", event["value"]}, {"begins", begins}, {"ends", ends}};
    if (ends > now) open.push_back(listed);
    if (last.is_null() || ends > last["ends"]) last = listed;
  }
  if (open.empty() && !last.is_null()) open.push_back(std::move(last));
  return open;
}

Achievements::Progress Achievements::ProgressOf(const std::string& user, const Json& achievement, std::int64_t period) {
  Rows row = database_.Ask("SELECT count, claimed FROM progress WHERE user = ? AND id = ? AND period = ?", user,
                           achievement["id"].get<std::string>(), period);
  return row.Next() ? Progress{row.Int(0), row.Int(1)} : Progress();
}

void Achievements::SetProgress(const std::string& user, const Json& achievement, const Progress& progress,
                               std::int64_t period) {
  database_.Do(
      "INSERT INTO progress (user, id, period, count, claimed) VALUES (?, ?, ?, ?, ?) ON CONFLICT (user, id, period) "
      "DO UPDATE SET count = excluded.count, claimed = excluded.claimed",
      user, achievement["id"].get<std::string>(), period, progress.Count, progress.ClaimTime);
}

Json Achievements::All(const std::string& user, std::int64_t now) {
  // Reads the progress of a whole period at once: one query for each achievement would take most of the time.
  std::map<std::string, Period> periods;
  std::map<std::int64_t, std::map<std::string, Progress>> reached;
  const auto periodOf = [&](const Json& achievement) {
    const auto [found, isNew] = periods.try_emplace(achievement.value("resets", ""));
    if (!isNew) return found->second;
    const std::int64_t number = (found->second = PeriodOf(user, achievement, now)).Number;
    Rows row = database_.Ask("SELECT id, count, claimed FROM progress WHERE user = ? AND period = ?", user, number);
    while (row.Next()) reached[number][row.Text(0)] = {row.Int(1), row.Int(2)};
    return found->second;
  };

  Json all = Json::array();
  for (const Json& authored : authored_) {
    const Period period = periodOf(authored);
    if (authored.contains("season") && authored["season"] != period.Number % seasons_) continue;
    Json& achievement = all.emplace_back(authored);
    const auto fill = [&](Json& part) {
      const Progress progress = reached[period.Number][part["id"]];
      part["progress"] = progress.Count;
      part["claimed"] = progress.ClaimTime;
    };
    fill(achievement);
    for (Json& step : achievement["steps"]) fill(step);
    achievement["begins"] = period.Begins;
    achievement["ends"] = period.Ends;
  }
  return all;
}

// ---- progress ----

// Numbers with a fraction or an exponent may be too large for 64 bits.
static std::int64_t WholeNumber(const std::string& id, const Json& number) {
  if (!number.is_number_integer()) throw BackendError(400, id + ": progress is a whole number");
  return number;
}

// Steps of one side are filled one after the other. A step that can be claimed without light stands by itself: the
// light that it takes counts for the next step, too.
static std::string SideOf(const Json& part) {
  const bool isFree = part.value("text", Json::object()).contains("force_claimable");
  return part.value(isFree ? "id" : "needs", "");
}

// Another device may have filled the step since this one last asked. So what exceeds it counts for the later steps of
// its side, and then for the achievement itself.
void Achievements::Fill(const std::string& user, const Json& first, std::int64_t amount, std::int64_t period) {
  bool isFound = false;
  const auto fill = [&](const Json& part) {
    isFound = isFound || part["id"] == first["id"];
    if (!isFound || amount == 0 || SideOf(part) != SideOf(first)) return;
    Progress reached = ProgressOf(user, part, period);
    const std::int64_t taken = std::min(part.value("count", std::int64_t{0}) - reached.Count, amount);
    if (taken <= 0) return;
    reached.Count += taken;
    amount -= taken;
    SetProgress(user, part, reached, period);
  };
  for (const Json& achievement : authored_) {
    for (const Json& step : achievement["steps"]) fill(step);
    fill(achievement);
    if (isFound) return;
  }
}

void Achievements::Add(const std::string& user, const Json& progress, std::int64_t when) {
  for (const auto& [id, amount] : progress.items()) {
    const Json& part = Find(id);
    const std::int64_t added = WholeNumber(id, amount);
    if (added < 0) throw BackendError(400, id + ": progress never goes back");
    Fill(user, part, added, PeriodOf(user, part, when).Number);
  }
}

Json Achievements::Update(const std::string& user, const Json& arguments, std::int64_t now) {
  const std::int64_t began = std::clamp(arguments.value("began", now), now - LongestAway, now);
  if (!belongings_.Knows(user, arguments.at("request"))) {
    Json progress = arguments.at("progress");
    const Json counts = arguments.value("reached", Json::object());
    for (const auto& [id, count] : counts.items()) {
      const Json& achievement = Find(id);
      const std::int64_t before = ProgressOf(user, achievement, PeriodOf(user, achievement, began).Number).Count;
      progress[id] = std::max(before, WholeNumber(id, count)) - before;
    }
    Add(user, progress, began);
  }
  Json answer = belongings_.Apply(user, arguments);
  answer["achievements"] = All(user, now);
  return answer;
}

// ---- claims ----

Json Achievements::Pay(const std::string& user, const Json& arguments, std::int64_t now,
                       const std::function<Json()>& claim) {
  Json answer = belongings_.Give(user, ToJson(Change{.RequestId = arguments.at("request")}), [&](Json&) {
    const Json claimed = claim();
    Json rewards = Json::array();
    for (const Json& id : claimed) rewards.push_back(Find(id)["reward"]);
    Json drawn = rewards_.Draw(rewards, [&](const std::string& id) { return belongings_.Has(user, id); });
    drawn["claimed"] = claimed;
    return drawn;
  });
  answer["achievements"] = All(user, now);
  return answer;
}

Json Achievements::Claim(const std::string& user, const Json& arguments, std::int64_t now) {
  return Pay(user, arguments, now, [&] {
    Add(user, arguments.at("progress"), now);
    for (const Json& id : arguments.at("ids")) {
      const Json& achievement = Find(id);
      const std::int64_t period = PeriodOf(user, achievement, now).Number;
      Progress progress = ProgressOf(user, achievement, period);
      if (progress.Count < achievement.value("count", std::int64_t{0}) || progress.ClaimTime > 0)
        throw BackendError(409, id.get<std::string>() + " cannot be claimed");
      if (const std::string item = achievement.value("needs", ""); !item.empty() && !belongings_.Has(user, item))
        throw BackendError(403, id.get<std::string>() + " is only for those who own " + item);
      progress.ClaimTime = now;
      SetProgress(user, achievement, progress, period);
    }
    return arguments.at("ids");
  });
}

// Of each category a day has only one achievement with steps.
void Achievements::CountTowardsSteps(const std::string& user, const std::string& category, std::int64_t period,
                                     std::int64_t claims, const std::string& usual) {
  const Json* counted = nullptr;
  for (const Json& achievement : authored_) {
    if (achievement["steps"].empty() || achievement["category"] != category) continue;
    if (ProgressOf(user, achievement["steps"][0], period).Count > 0) {
      counted = &achievement;
      break;
    }
    if (achievement["id"] == usual) counted = &achievement;
  }
  if (counted) Fill(user, (*counted)["steps"][0], claims, period);
}

std::vector<std::int64_t> Achievements::ClaimFormerPeriods(const std::string& user, const Json& part,
                                                           std::int64_t current, std::int64_t now, Json& claimed) {
  const std::string id = part["id"];
  std::vector<std::int64_t> complete;
  {
    Rows row = database_.Ask(
        "SELECT period FROM progress WHERE user = ? AND id = ? AND period != ? AND claimed = 0 AND count >= ?", user,
        id, current, part.value("count", std::int64_t{0}));
    while (row.Next()) complete.push_back(row.Int(0));
  }
  for (const std::int64_t period : complete) {
    database_.Do("UPDATE progress SET claimed = ? WHERE user = ? AND id = ? AND period = ?", now, user, id, period);
    claimed.push_back(id);
  }
  // The period before the current one stays, since a run that began yesterday may still add to it.
  database_.Do("DELETE FROM progress WHERE user = ? AND id = ? AND period < ? AND claimed = 0", user, id, current - 1);
  return complete;
}

Json Achievements::ClaimAllFormer(const std::string& user, const std::string& usual, std::int64_t now) {
  Json claimed = Json::array();
  // Achievements without steps come first, because each claim of one fills a step of another.
  std::map<std::pair<std::string, std::int64_t>, std::int64_t> claims;  // number of claims by category and period
  for (const Json& achievement : authored_) {
    const Period current = PeriodOf(user, achievement, now);
    if (current.Ends == 0 || !achievement["steps"].empty()) continue;
    for (const std::int64_t period : ClaimFormerPeriods(user, achievement, current.Number, now, claimed))
      ++claims[{achievement["category"].get<std::string>(), period}];
  }
  for (const auto& [day, count] : claims) CountTowardsSteps(user, day.first, day.second, count, usual);

  for (const Json& achievement : authored_) {
    const Period current = PeriodOf(user, achievement, now);
    if (current.Ends == 0 || achievement["steps"].empty()) continue;
    ClaimFormerPeriods(user, achievement, current.Number, now, claimed);
    for (const Json& step : achievement["steps"]) ClaimFormerPeriods(user, step, current.Number, now, claimed);
  }
  return claimed;
}

Json Achievements::ClaimFormer(const std::string& user, const Json& arguments, std::int64_t now) {
  return Pay(user, arguments, now, [&] { return ClaimAllFormer(user, arguments.value("steps", ""), now); });
}

}  // namespace services
