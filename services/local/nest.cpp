/*
 * Keeps the players' nests: eggs in numbered places, places bought, and videos seen. An egg goes
 * from the bag into the lowest free place with Lay, gets its end time with Start, may lose part of
 * the wait with Advance, and is opened by Claim, or by Finish for a price. These steps and BuySlot
 * go through Book, which hands their decision to Belongings::Give and adds the resulting nest to
 * the answer. In the table, an end of 0 means that the egg has not begun.
 */
#include "services/local/nest.h"

#include <algorithm>
#include <vector>

#include "engine/text/date_time.h"
#include "engine/text/numbers.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace services {

static constexpr std::int64_t MostPlacesOrEggs = 1000;  // a damaged file may claim billions

Nest::Nest(Database& database, const Catalogue& catalogue, Rewards& rewards, Belongings& belongings)
    : database_(database), rewards_(rewards), belongings_(belongings) {
  database_.MakeTables({
      // AUTOINCREMENT never uses an instance id twice: the egg's model depends on it.
      "nest (instance INTEGER PRIMARY KEY AUTOINCREMENT, user TEXT, place INTEGER, egg TEXT, ends INTEGER, "
      "UNIQUE (user, place))",
      "nest_slots (user TEXT PRIMARY KEY, bought INTEGER)",
      "nest_videos (user TEXT PRIMARY KEY, seen INTEGER, since INTEGER)",
  });

  const Json& authored = catalogue.File("unlockables");
  slots_ = authored.value("slots", Json{{"active", 0}, {"max", 0}, {"cost", Json::object()}});
  ReadEach("unlockables.json", authored.value("eggs", Json::array()), [this](const std::string&, Json egg) {
    egg["reward"] = ToJson(rewards_.Open(egg.at("reward")));
    egg["instance"] = "";
    const std::string id = egg.at("id");
    UnlockableFrom(egg);  // throws if the game could not read it
    eggs_[id] = std::move(egg);
  });

  // Limit and period are texts. A limit that is no number counts as 0, and Advance then refuses
  // every video.
  const Json placement = catalogue.Placements().value("RV_LootSpeedUp", Json::object());
  videos_ = engine::ParseNumber<std::int64_t>(placement.value("limit", "")).value_or(0);
  if (const auto period = engine::TimeSpan::Parse(placement.value("resetTime", "")))
    videoPeriod_ = period->Ticks() / engine::TimeSpan::TicksPerSecond;
}

void Nest::DeleteAll(const std::string& user) { database_.DeleteRowsOf(user, {"nest", "nest_slots", "nest_videos"}); }

const Json& Nest::EggOf(const std::string& id) const {
  const auto egg = eggs_.find(id);
  if (egg == eggs_.end()) throw BackendError(404, "services/unlockables.json has no \"" + id + "\"");
  return *egg;
}

// Adds the bought places to those the catalogue gives: 2 and 1 make 3. A bought count outside 0 to
// 1000 is pulled to the nearer end.
std::int64_t Nest::ActiveSlots(const std::string& user) {
  Rows row = database_.Ask("SELECT bought FROM nest_slots WHERE user = ?", user);
  return slots_.at("active").get<std::int64_t>() +
         (row.Next() ? std::clamp<std::int64_t>(row.Int(0), 0, MostPlacesOrEggs) : 0);
}

// A period starts with BeginVideos or the first Advance; resets is 0 while none is running. With a
// limit of 5, a period of 86400 seconds and 2 seen since 1000, 3 are left until 87400, and 5 from
// then on.
Json Nest::Videos(const std::string& user, std::int64_t now) {
  Rows row = database_.Ask("SELECT seen, since FROM nest_videos WHERE user = ?", user);
  if (!row.Next() || now >= row.Int(1) + videoPeriod_) return {{"left", videos_}, {"resets", 0}};
  return {{"left", std::max<std::int64_t>(0, videos_ - row.Int(0))}, {"resets", row.Int(1) + videoPeriod_}};
}

void Nest::BeginVideos(const std::string& user, std::int64_t now) {
  // A running period is left alone, so repeated calls neither restore videos nor postpone the
  // reset.
  if (Videos(user, now)["resets"] != 0) return;
  database_.Do(
      "INSERT INTO nest_videos (user, seen, since) VALUES (?, 0, ?) ON CONFLICT (user) DO UPDATE SET seen = 0, since = "
      "excluded.since",
      user, now);
}

Json Nest::All(const std::string& user, std::int64_t now) {
  Json all = {{"slots", Json::array()},    {"active", ActiveSlots(user)}, {"max", slots_.at("max")},
              {"cost", slots_.at("cost")}, {"waiting", Json::array()},    {"videos", Videos(user, now)}};
  // The catalogue's active places plus the bought ones may exceed max, and their eggs must still
  // be shown.
  const std::int64_t places = std::max(all["active"].get<std::int64_t>(), all["max"].get<std::int64_t>());
  for (std::int64_t place = 0; place < places; ++place) all["slots"].push_back(Json::object());
  Rows row = database_.Ask("SELECT instance, place, egg, ends FROM nest WHERE user = ?", user);
  while (row.Next()) {
    const auto egg = eggs_.find(row.Text(2));
    // Passes over kinds the catalogue no longer has and places out of range, such as those
    // MakeRoom assigns.
    if (egg == eggs_.end() || row.Int(1) < 0 || row.Int(1) >= places) continue;
    Json& slot = all["slots"][row.Int(1)] = *egg;
    slot["instance"] = row.Text(0);
    slot["ends"] = row.Int(3);
    slot["can_claim"] = row.Int(3) > 0 && now >= row.Int(3);
  }
  // Eggs in the bag, oldest first, each as an entry of its own.
  for (const Json& item : belongings_.Items(user)) {
    const std::string egg = item["strings"].value("value", "");
    for (std::int64_t i = eggs_.contains(egg) ? item["count"].get<std::int64_t>() : 0;
         i > 0 && std::ssize(all["waiting"]) < MostPlacesOrEggs; --i)
      all["waiting"].push_back(egg);
  }
  return all;
}

// decide writes the costs into change and returns the reward. All is called after Give, so the
// answer shows the nest with the change made.
Json Nest::Book(const std::string& user, const Json& arguments, std::int64_t now,
                const std::function<Json(Json& change)>& decide) {
  Json answer = belongings_.Give(user, ToJson(Change{.RequestId = arguments.at("request")}), decide);
  if (answer["reward"].contains("instance_id")) answer["instance_id"] = answer["reward"]["instance_id"];
  answer["nest"] = All(user, now);
  return answer;
}

static Json NoGift() { return {{"currencies", Json::object()}, {"grant", Json::object()}}; }

// Moves eggs whose kind no longer exists far behind the last place, so that they block none.
void Nest::MakeRoom(const std::string& user) {
  // Collected first, so that the table does not change while a query is still reading it.
  std::vector<std::int64_t> dropped;
  for (Rows row = database_.Ask("SELECT instance, egg FROM nest WHERE user = ?", user); row.Next();)
    if (!eggs_.contains(row.Text(1))) dropped.push_back(row.Int(0));
  // Instance ids are unique, so these places are too, as UNIQUE (user, place) demands: instance 42
  // goes to 1000042.
  for (const std::int64_t instance : dropped)
    database_.Do("UPDATE nest SET place = 1000000 + instance WHERE instance = ?", instance);
}

Json Nest::Lay(const std::string& user, const Json& arguments, std::int64_t now) {
  return Book(user, arguments, now, [&](Json& change) {
    const std::string id = arguments.at("unlockable_id");
    EggOf(id);
    std::string item;
    for (const Json& owned : belongings_.Items(user))
      if (item.empty() && owned["strings"].value("value", "") == id) item = owned["instance"];
    if (item.empty()) throw BackendError(404, "No " + id + " lies in the bag");
    change["consumeInstances"][item] = 1;

    MakeRoom(user);
    // Finds the first gap by counting along the sorted places: 0, 1, 3 gives 2, and 0, 1, 2 gives
    // 3. Negative places would upset the count, so the query leaves them out.
    std::int64_t place = 0;
    for (Rows row = database_.Ask("SELECT place FROM nest WHERE user = ? AND place >= 0 ORDER BY place", user);
         row.Next(); ++place)
      if (row.Int(0) != place) break;
    if (place >= ActiveSlots(user)) throw BackendError(409, "The nest is full");
    Json laid = NoGift();
    laid["instance_id"] = std::to_string(database_.Insert(
        "INSERT INTO nest (user, place, egg, ends) VALUES (?, ?, ?, 0) RETURNING instance", user, place, id));
    return laid;
  });
}

// The user is part of the condition, so nobody reaches an egg in another player's nest by its
// number.
Nest::Laid Nest::Find(const std::string& user, const Json& instance) {
  Rows row = database_.Ask("SELECT instance, ends, egg FROM nest WHERE user = ? AND instance = ?", user,
                           InstanceNumber(instance.get<std::string>()));
  if (!row.Next()) throw BackendError(404, "Nothing of that kind lies in the nest: " + instance.dump());
  return {row.Int(0), row.Int(1), row.Text(2)};
}

Json Nest::Start(const std::string& user, const Json& arguments, std::int64_t now) {
  return Book(user, arguments, now, [&](Json& change) {
    const Laid laid = Find(user, arguments.at("instance"));
    // A second Start would charge again and set the wait back to its full length.
    if (laid.Ends > 0) throw BackendError(409, laid.Egg + " has begun already");
    const Json& egg = EggOf(laid.Egg);
    belongings_.Charge(user, egg.at("start_cost"), change);
    database_.Do("UPDATE nest SET ends = ? WHERE instance = ?", now + egg.at("wait").get<std::int64_t>(),
                 laid.Instance);
    return NoGift();
  });
}

Json Nest::Finish(const std::string& user, const Json& arguments, std::int64_t now) {
  return Book(user, arguments, now, [&](Json& change) {
    const Laid laid = Find(user, arguments.at("instance"));
    if (laid.Ends == 0) throw BackendError(409, laid.Egg + " has not begun yet");
    if (now >= laid.Ends) return Open(user, laid);  // the wait has just ended, so it costs nothing
    Unlockable egg = UnlockableFrom(EggOf(laid.Egg));
    // The catalogue's egg has no end of its own, so the stored one is set before asking for the
    // price.
    egg.CompleteTime = laid.Ends;
    Json price = Json::object();
    for (const auto& [currency, amount] : egg.CostAt(now)) price[currency] = amount;
    belongings_.Charge(user, price, change);
    return Open(user, laid);
  });
}

Json Nest::Claim(const std::string& user, const Json& arguments, std::int64_t now) {
  return Book(user, arguments, now, [&](Json&) {
    const Laid laid = Find(user, arguments.at("instance"));
    if (laid.Ends == 0 || now < laid.Ends) throw BackendError(425, laid.Egg + " is not ready yet");
    return Open(user, laid);
  });
}

// Callers check the end time first. Deleting the row frees the place for the next Lay; the egg's
// id survives in laid.
Json Nest::Open(const std::string& user, const Laid& laid) {
  database_.Do("DELETE FROM nest WHERE instance = ?", laid.Instance);
  return rewards_.Draw(Json::array({EggOf(laid.Egg).at("reward")}),
                       [&](const std::string& id) { return belongings_.Has(user, id); });
}

Json Nest::BuySlot(const std::string& user, const Json& arguments, std::int64_t now) {
  return Book(user, arguments, now, [&](Json& change) {
    if (ActiveSlots(user) >= slots_.at("max").get<std::int64_t>())
      throw BackendError(410, "The nest has no more places");
    // The caller may send the number of places it knows. If it says 2 but there are 3, the
    // purchase is refused instead of charging for a fourth.
    if (arguments.value("places", ActiveSlots(user)) != ActiveSlots(user))  // as after a purchase without an answer
      throw BackendError(409, "The nest has grown meanwhile");
    belongings_.Charge(user, slots_.at("cost"), change);
    database_.Do(
        "INSERT INTO nest_slots (user, bought) VALUES (?, 1) ON CONFLICT (user) DO UPDATE SET "
        "bought = nest_slots.bought + 1",
        user);
    return NoGift();
  });
}

// One video shortens the wait of several eggs: advances maps instances to shares of the whole
// wait, not of what is left.
Json Nest::Advance(const std::string& user, const Json& arguments, std::int64_t now) {
  return Book(user, arguments, now, [&](Json&) {
    const Json videos = Videos(user, now);
    if (videos["left"] == 0) throw BackendError(425, "All videos of this day are seen");
    int advanced = 0;
    for (const auto& [instance, share] : arguments.at("advances").items()) {
      const Laid laid = Find(user, instance);
      // Also passes over eggs not begun, whose end is 0.
      if (laid.Ends <= now) continue;
      const double wait = EggOf(laid.Egg).at("wait").get<double>(), part = std::clamp(share.get<double>(), 0.0, 1.0);
      // Rounded up to full seconds and never before now: a share of 0.25 of 3600 takes an end of
      // 5000 to 4100, or to now if that is later.
      const std::int64_t ends = std::max(now, laid.Ends - static_cast<std::int64_t>(std::ceil(part * wait)));
      database_.Do("UPDATE nest SET ends = ? WHERE instance = ?", ends, laid.Instance);
      ++advanced;
    }
    // A video that helped no egg is not counted.
    if (advanced == 0) return NoGift();
    const std::int64_t resets = videos["resets"];
    // With a limit of 5 and 3 left, seen becomes 3. A running period keeps its start, resets minus
    // the period; otherwise one starts now.
    database_.Do(
        "INSERT INTO nest_videos (user, seen, since) VALUES (?, ?, ?) ON CONFLICT (user) DO UPDATE SET seen = "
        "excluded.seen, since = excluded.since",
        user, videos_ - videos["left"].get<std::int64_t>() + 1, resets > 0 ? resets - videoPeriod_ : now);
    return NoGift();
  });
}

}  // namespace services
