/*
 * Keeps the shop: which wares there are, when a player may buy each, and what a purchase does. The
 * constructor checks the wares and opens their rewards once; they are the same for all players.
 * All adds to a copy of them what the database knows of one player. Buy decides by that same list,
 * then charges, moves the counters, records the sale and draws the reward, all inside the callback
 * that it hands to Belongings. The remaining methods change the stored sales and counters
 * directly.
 */
#include "services/local/sales.h"

#include <algorithm>
#include <array>

#include "engine/errors/errors.h"
#include "engine/text/numbers.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace services {

// Turns ["Friday", "Monday"] into this week's times, from the start of the first day to the start of the second. Once
// they are over, next week's follow.
static void SetWeeklyTimes(Json& ware, std::int64_t now) {
  static constexpr std::array Days = {"Thursday", "Friday", "Saturday", "Sunday", "Monday", "Tuesday", "Wednesday"};
  const auto day = [&](int which) {  // 0 is Thursday, since 1 January 1970 was one
    const auto& name = ware["weekly"].at(which).get_ref<const std::string&>();
    const auto found = std::ranges::find(Days, name);
    if (found == Days.end()) throw engine::FormatError("There is no day " + name);
    return found - Days.begin();
  };
  // Adding 7 keeps the remainders from being negative. Friday is 1 and Monday 4, so that sale
  // lasts 3 days.
  const std::int64_t length = (day(1) - day(0) + 7) % 7, today = now / Day;
  // The latest such first day up to today. On day 10, a Sunday, the Friday is day 8, and the sale
  // lasts until day 11 begins.
  std::int64_t begins = today - (today - day(0) + 7) % 7;
  // On day 12, a Tuesday, the sale from day 8 to 11 is over, so it moves to day 15.
  if (begins + length <= today) begins += 7;
  ware["text"]["start_time"] = std::to_string(begins * Day);
  ware["text"]["end_time"] = std::to_string((begins + length) * Day);
}

Sales::Sales(Database& database, const Catalogue& catalogue, Rewards& rewards, Belongings& belongings)
    : database_(database), rewards_(rewards), belongings_(belongings) {
  // The upserts in SetCounter and Buy rely on these primary keys to find the row that exists.
  database_.MakeTables({"sales (user TEXT, ware TEXT, count INTEGER, latest INTEGER, PRIMARY KEY (user, ware))",
                        "counters (user TEXT, name TEXT, count INTEGER, PRIMARY KEY (user, name))"});
  // Read before the wares, whose counters are checked against these targets.
  ReadEach("progressions.json", catalogue.File("progressions"), [this](const std::string&, const Json& progression) {
    targets_[progression.at("id").get<std::string>()] = AmountFrom(progression, "count");
  });
  ReadEach("store.json", catalogue.File("store"), [this](const std::string&, Json ware) {
    // Opened here once, so that the contents listed by All are the very ones that Buy draws from.
    const AvailableRewards reward = rewards_.Open(ware.at("reward"));
    if (reward.Always.empty() && reward.Sets.empty() && reward.OneOf.empty())
      throw engine::FormatError("It gives nothing");
    ware["reward"] = ToJson(reward);
    // These fill in only what is missing; a name or text that was authored stays.
    ware.emplace("name", ware.at("id").get<std::string>());
    ware.emplace("text", Json::object());
    // Each line throws if the ware could not be listed, because one such ware would close the whole shop.
    ware["text"] = ToJson(WareFrom(ware).Properties);
    // The time does not matter here, only that the days exist. All sets the times anew for each
    // request.
    if (ware.contains("weekly")) SetWeeklyTimes(ware, 0);
    AmountFrom(ware, "pause");
    if (ware.contains("not_beside")) ware["not_beside"].get_ref<const std::string&>();
    // A ware with an unknown counter could not be bought.
    if (ware.contains("takes")) targets_.at(ware["takes"].get_ref<const std::string&>());
    const Json adds = ware.value("adds", Json::object());
    for (const auto& [counter, amount] : adds.items()) {
      targets_.at(counter);
      AmountFrom(adds, counter.c_str());
    }
    wares_.push_back(std::move(ware));
  });
}

void Sales::DeleteAll(const std::string& user) { database_.DeleteRowsOf(user, {"sales", "counters"}); }

static std::int64_t Number(const Json& ware, const char* property) {  // 0 without such a property
  // Text that is no number also counts as 0, which the callers take as no limit, no pause or no
  // end.
  return engine::ParseNumber<std::int64_t>(ware["text"].value(property, "")).value_or(0);
}

Json Sales::All(const std::string& user, std::int64_t now) {
  struct Sold {
    std::int64_t Count = 0, Latest = 0;
  };
  std::map<std::string, Sold> sold;
  for (Rows row = database_.Ask("SELECT ware, count, latest FROM sales WHERE user = ?", user); row.Next();)
    sold[row.Text(0)] = {row.Int(1), row.Int(2)};
  // A pause can hold for a whole category, so a ware may have to wait though the player never
  // bought it.
  std::map<std::string, std::int64_t> latestOf;  // latest purchase by category
  for (const Json& ware : wares_) {
    std::int64_t& latest = latestOf[ware["category"]];
    latest = std::max(latest, sold[ware["id"]].Latest);
  }

  // The wares are copied, so what is added below for this player does not reach the shared list.
  Json all = {{"wares", wares_}, {"counters", Json::object()}, {"targets", targets_}};
  for (Json& ware : all["wares"]) {
    if (ware.contains("weekly")) SetWeeklyTimes(ware, now);
    ware["begins"] = Number(ware, "start_time");
    ware["ends"] = Number(ware, "end_time");
    const auto& [count, latest] = sold[ware["id"]];
    // Only wares with a pause depend on the last purchase: its request may have begun a second later than this one.
    const std::int64_t pause = Number(ware, "cooldown_sec");
    // The later of both pauses counts. Bought at 1000 with a cooldown of 600, and the category
    // last at 1200 with a pause of 900, the ware is ready at 2100. A latest of 0 means that there
    // is nothing to wait for.
    std::int64_t ready = latest > 0 && pause > 0 ? latest + pause : 0;
    if (const std::int64_t last = latestOf[ware["category"]]; last > 0 && ware.contains("pause"))
      ready = std::max(ready, last + ware["pause"].get<std::int64_t>());
    ware["ready"] = ready > now ? ready : 0;
    const std::int64_t most = Number(ware, "max_purchases");
    ware["sold_out"] = (most > 0 && count >= most) ||
                       (ware.contains("not_beside") && belongings_.Has(user, ware["not_beside"].get<std::string>()));
  }
  // Every known counter is listed, at 0 until the player has a row for it. Rows of counters that
  // are no longer defined are passed over.
  for (const auto& [name, target] : targets_.items()) all["counters"][name] = 0;
  for (Rows row = database_.Ask("SELECT name, count FROM counters WHERE user = ?", user); row.Next();)
    if (targets_.contains(row.Text(0))) all["counters"][row.Text(0)] = row.Int(1);
  return all;
}

// Replaces the stored count and does not add to it, so callers pass the final number.
void Sales::SetCounter(const std::string& user, const std::string& name, std::int64_t count) {
  database_.Do(
      "INSERT INTO counters (user, name, count) VALUES (?, ?, ?) ON CONFLICT (user, name) DO UPDATE SET count = "
      "excluded.count",
      user, name, count);
}

Json Sales::Buy(const std::string& user, const Json& arguments, std::int64_t now) {
  Json answer = belongings_.Give(user, arguments, [&](Json& change) {
    // The state before the purchase. It stays unchanged below, so that the new counters can be
    // compared with it.
    const Json store = All(user, now);
    const auto ware = std::ranges::find(store["wares"], arguments.at("ware"), [](const Json& w) { return w["id"]; });
    if (ware == store["wares"].end()) throw BackendError(404, "There is no ware " + arguments["ware"].dump());
    const std::string id = (*ware)["id"];
    const std::int64_t begins = (*ware)["begins"], ends = (*ware)["ends"], ready = (*ware)["ready"];
    // 410 is for wares that are sold out or over, 425 for those that may still become available.
    // The second at which a sale ends still counts as within it.
    if ((*ware)["sold_out"] || (ends > 0 && now > ends)) throw BackendError(410, id + " is not sold any more");
    if (now < begins || now < ready) throw BackendError(425, id + " is not sold yet");

    belongings_.Charge(user, (*ware)["cost"], change);
    Json counters = store["counters"];
    if (ware->contains("takes")) {
      const std::string full = (*ware)["takes"];
      if (counters[full] < store["targets"][full]) throw BackendError(425, id + ": " + full + " is not full yet");
      // Emptied before anything is added: a ware that takes a counter and also adds 1 to it leaves
      // it at 1.
      counters[full] = 0;
    }
    const Json adds = ware->value("adds", Json::object());
    // What exceeds the target is lost: 95 plus 10 with a target of 100 gives 100.
    for (const auto& [name, amount] : adds.items())
      counters[name] = std::min(store["targets"].at(name).get<std::int64_t>(),
                                counters[name].get<std::int64_t>() + amount.get<std::int64_t>());
    for (const auto& [name, count] : counters.items())
      if (count != store["counters"][name]) SetCounter(user, name, count.get<std::int64_t>());
    // The count works towards max_purchases, and the time starts the pauses of the ware and its
    // category.
    database_.Do(
        "INSERT INTO sales (user, ware, count, latest) VALUES (?, ?, 1, ?) ON CONFLICT (user, ware) DO UPDATE SET "
        "count = sales.count + 1, latest = excluded.latest",
        user, id, now);
    return rewards_.Draw(Json::array({(*ware)["reward"]}),
                         [&](const std::string& item) { return belongings_.Has(user, item); });
  });
  // Read again, since the purchase has changed counters, pauses and perhaps what is sold out.
  answer["store"] = All(user, now);
  return answer;
}

// All treats a latest of 0 as no purchase. Given only a ware, the pause of its category may go on
// because of the others in it; given the category, all of its wares are reset.
void Sales::EndPause(const std::string& user, const std::string& wareOrCategory) {
  for (const Json& ware : wares_)
    if (ware["id"] == wareOrCategory || ware["category"] == wareOrCategory)
      database_.Do("UPDATE sales SET latest = 0 WHERE user = ? AND ware = ?", user, ware["id"].get<std::string>());
}
void Sales::ForgetPurchases(const std::string& user) {
  // The time of the last purchase stays, so pauses go on. A ware that is withheld by not_beside
  // stays sold out.
  database_.Do("UPDATE sales SET count = 0 WHERE user = ?", user);
}
void Sales::FillCounter(const std::string& user, const std::string& name) {
  // An unknown name throws here, before anything is written.
  SetCounter(user, name, targets_.at(name).get<std::int64_t>());
}

}  // namespace services
