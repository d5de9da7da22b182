#include "services/local/achievements.h"

#include <algorithm>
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
    for (const Json& step : achievement["steps"]) places_.emplace(step["id"], authored_.size());
    places_.emplace(achievement["id"], authored_.size());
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
  const auto place = places_.find(id);
  if (place == places_.end()) throw BackendError(404, "There is no achievement " + id);
  const Json& achievement = authored_[place->second];
  for (const Json& step : achievement["steps"])
    if (step["id"] == id) return step;
  return achievement;
}

// ---- days and seasons ----

// The stored day stays as it is: a clock that is years behind for a while would otherwise end the player's season.
std::int64_t Achievements::FirstDay(const std::string& user, std::int64_t when) {
  Rows row = database_.Ask("SELECT created FROM users WHERE id = ?", user);
  return std::min(row.Next() ? row.Int(0) : when, when) / Day * Day;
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

// What one player has reached. Reads each period as a whole, and writes equal rows at once: a request may name hundreds
// of parts, and a statement for each would take most of the time.
class Achievements::Sheet {
 public:
  Sheet(Achievements& all, const std::string& user, std::int64_t when) : all_(all), user_(user), when_(when) {}

  const Period& PeriodOf(const Json& part) {
    const auto [found, isNew] = periods_.try_emplace(part.value("resets", ""));
    if (isNew) found->second = all_.PeriodOf(user_, part, when_);
    return found->second;
  }
  const Progress& Of(const Json& part, std::int64_t period) { return In(period)[part["id"]]; }
  void Set(const Json& part, std::int64_t period, const Progress& progress) {
    In(period)[part["id"]] = progress;
    changed_[{period, progress.ClaimTime}][part["id"]] = progress.Count;
  }
  void Keep() {
    for (const auto& [common, counts] : changed_)
      all_.database_.Do(
          "INSERT INTO progress (user, id, period, count, claimed) SELECT ?, key, ?, CAST(CAST(value AS TEXT) AS "
          "INTEGER), ? FROM json_each(?) WHERE true ON CONFLICT (user, id, period) DO UPDATE SET count = "
          "excluded.count, claimed = excluded.claimed",
          user_, common.first, common.second, Json(counts).dump());
    changed_.clear();
  }

 private:
  std::map<std::string, Progress>& In(std::int64_t period) {
    const auto [found, isNew] = reached_.try_emplace(period);
    if (!isNew) return found->second;
    Rows row =
        all_.database_.Ask("SELECT id, count, claimed FROM progress WHERE user = ? AND period = ?", user_, period);
    while (row.Next()) found->second[row.Text(0)] = {row.Int(1), row.Int(2)};
    return found->second;
  }

  Achievements& all_;
  const std::string user_;
  const std::int64_t when_;
  std::map<std::string, Period> periods_;  // by the word for how often they begin
  std::map<std::int64_t, std::map<std::string, Progress>> reached_;  // by period and id
  // Counts by id, by period and time of the claim. Later claims are written last.
  std::map<std::pair<std::int64_t, std::int64_t>, std::map<std::string, std::int64_t>> changed_;
};

Json Achievements::All(const std::string& user, std::int64_t now) {
  Sheet sheet(*this, user, now);
  Json all = Json::array();
  for (const Json& authored : authored_) {
    const Period& period = sheet.PeriodOf(authored);
    if (authored.contains("season") && authored["season"] != period.Number % seasons_) continue;
    Json& achievement = all.emplace_back(authored);
    const auto fill = [&](Json& part) {
      const Progress& progress = sheet.Of(part, period.Number);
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
void Achievements::Fill(Sheet& sheet, const Json& first, std::int64_t amount, std::int64_t period) {
  const Json& achievement = authored_[places_.at(first["id"])];
  const std::string side = SideOf(first);
  bool isFound = false;
  const auto fill = [&](const Json& part) {
    isFound = isFound || &part == &first;
    if (!isFound || amount == 0 || SideOf(part) != side) return;
    Progress reached = sheet.Of(part, period);
    const std::int64_t taken = std::min(part.value("count", std::int64_t{0}) - reached.Count, amount);
    if (taken <= 0) return;
    reached.Count += taken;
    amount -= taken;
    sheet.Set(part, period, reached);
  };
  for (const Json& step : achievement["steps"]) fill(step);
  fill(achievement);
}

void Achievements::Add(Sheet& sheet, const Json& progress) {
  for (const auto& [id, amount] : progress.items()) {
    const Json& part = Find(id);
    const std::int64_t added = WholeNumber(id, amount);
    if (added < 0) throw BackendError(400, id + ": progress never goes back");
    Fill(sheet, part, added, sheet.PeriodOf(part).Number);
  }
}

Json Achievements::Update(const std::string& user, const Json& arguments, std::int64_t now) {
  const std::int64_t began = std::clamp(arguments.value("began", now), now - LongestAway, now);
  if (!belongings_.Knows(user, arguments.at("request"))) {
    Sheet sheet(*this, user, began);
    Json progress = arguments.at("progress");
    const Json counts = arguments.value("reached", Json::object());
    for (const auto& [id, count] : counts.items()) {
      const Json& achievement = Find(id);
      const std::int64_t before = sheet.Of(achievement, sheet.PeriodOf(achievement).Number).Count;
      progress[id] = std::max(before, WholeNumber(id, count)) - before;
    }
    Add(sheet, progress);
    sheet.Keep();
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
    Sheet sheet(*this, user, now);
    Add(sheet, arguments.at("progress"));
    for (const Json& id : arguments.at("ids")) {
      const Json& achievement = Find(id);
      const std::int64_t period = sheet.PeriodOf(achievement).Number;
      Progress progress = sheet.Of(achievement, period);
      if (progress.Count < achievement.value("count", std::int64_t{0}) || progress.ClaimTime > 0)
        throw BackendError(409, id.get<std::string>() + " cannot be claimed");
      if (const std::string item = achievement.value("needs", ""); !item.empty() && !belongings_.Has(user, item))
        throw BackendError(403, id.get<std::string>() + " is only for those who own " + item);
      progress.ClaimTime = now;
      sheet.Set(achievement, period, progress);
    }
    sheet.Keep();
    return arguments.at("ids");
  });
}

// Of each category a day has only one achievement with steps.
void Achievements::CountTowardsSteps(Sheet& sheet, const std::string& category, std::int64_t period,
                                     std::int64_t claims, const std::string& usual) {
  const Json* counted = nullptr;
  for (const Json& achievement : authored_) {
    if (achievement["steps"].empty() || achievement["category"] != category) continue;
    if (sheet.Of(achievement["steps"][0], period).Count > 0) {
      counted = &achievement;
      break;
    }
    if (achievement["id"] == usual) counted = &achievement;
  }
  if (counted) Fill(sheet, (*counted)["steps"][0], claims, period);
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
  Sheet sheet(*this, user, now);
  for (const auto& [day, count] : claims) CountTowardsSteps(sheet, day.first, day.second, count, usual);
  sheet.Keep();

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
