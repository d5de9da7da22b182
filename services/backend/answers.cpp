/*
 * Translates between the backend's JSON and the game's types: the functions ending in From read,
 * the overloads of ToJson write. A member read with at() must be there, or the library throws;
 * members read with value(), contains() or the AmountFrom that takes a name may be missing and get
 * a default. Checked tries an answer out by running the fitting readers and dropping their
 * results. Whatever they throw becomes Unreachable, so its callers need not know the errors of the
 * JSON library.
 */
#include "services/backend/answers.h"

#include <functional>
#include <map>

#include "services/backend/backend_error.h"
#include "services/backend/unlockables_system.h"

namespace services {

// Accepts whole numbers only: 1.5, 1.0, "1" and null are all refused.
static std::int64_t AmountFrom(const Json& json) {
  // Just below 2^53, about 9.007e15, up to which a double holds each whole number exactly. It also
  // leaves room for sums: a thousand such amounts still fit into 64 bits.
  constexpr double MostOfAnything = 9e15;
  // Compares as double because JSON may hold an unsigned number beyond the signed range. 1e19
  // written out in digits is refused here, where get<std::int64_t>() would wrap it around.
  if (!json.is_number_integer() || std::abs(json.get<double>()) > MostOfAnything)
    throw engine::FormatError(json.dump() + " is no amount");
  return json.get<std::int64_t>();
}
// A missing member counts as 0, but one that is present must be a proper amount: null throws.
std::int64_t AmountFrom(const Json& json, const char* member) {
  return json.contains(member) ? AmountFrom(json[member]) : 0;
}

// get_ref throws unless the JSON is an object, so a list or null is not mistaken for an empty set
// of amounts. Negative amounts pass; CheckWallet refuses them where they make no sense.
Amounts AmountsFrom(const Json& json) {
  Amounts amounts;
  for (const auto& [name, value] : json.get_ref<const Json::object_t&>()) amounts.emplace_back(name, AmountFrom(value));
  return amounts;
}

static std::vector<ItemSet> SetsFrom(const Json& json) {
  std::vector<ItemSet> sets;
  for (const Json& set : json)
    sets.push_back({.Category = set.at("category"),
                    .Sets = set.at("sets").get<std::vector<std::string>>(),
                    .Count = set.contains("count") ? AmountFrom(set["count"]) : 1});
  return sets;
}
AvailableRewards RewardsFrom(const Json& json) {
  AvailableRewards rewards;
  if (json.contains("always")) rewards.Always = AmountsFrom(json["always"]);
  if (json.contains("sets")) rewards.Sets = SetsFrom(json["sets"]);
  // Without "one_of" there is nothing to draw, so "rolls" is not even read and Rolls keeps its
  // default.
  if (!json.contains("one_of")) return rewards;
  rewards.Rolls = json.contains("rolls") ? AmountFrom(json["rolls"]) : 1;
  // A part may name one "set" or a list of "sets". The single one is wrapped into a list of one,
  // so that SetsFrom reads both; if both are present, "set" wins.
  for (const Json& part : json["one_of"])
    rewards.OneOf.push_back({.Weight = AmountFrom(part.at("weight")),
                             .Gives = part.contains("gives") ? AmountsFrom(part["gives"]) : Amounts(),
                             .Sets = part.contains("set")    ? SetsFrom(Json::array({part["set"]}))
                                     : part.contains("sets") ? SetsFrom(part["sets"])
                                                             : std::vector<ItemSet>()});
  return rewards;
}

static Json ToJson(const std::vector<ItemSet>& sets) {
  Json json = Json::array();
  for (const ItemSet& set : sets)
    json.push_back({{"category", set.Category}, {"sets", set.Sets}, {"count", set.Count}});
  return json;
}
// Writes the form that RewardsFrom reads, but always with the list "sets", never with the short
// "set". The rolls are left out when there are no parts to draw from.
Json ToJson(const AvailableRewards& rewards) {
  Json json = {{"always", ToJson(rewards.Always)}, {"sets", ToJson(rewards.Sets)}};
  if (rewards.OneOf.empty()) return json;
  json["rolls"] = rewards.Rolls;
  // json["one_of"] starts as null, and the first push_back turns it into an array.
  for (const AvailableRewards::Part& part : rewards.OneOf)
    json["one_of"].push_back({{"weight", part.Weight}, {"gives", ToJson(part.Gives)}, {"sets", ToJson(part.Sets)}});
  return json;
}

// Needs two members of the answer: "reward" holds the amounts, while the ids of the new instances
// stand beside it in "granted".
GrantedReward GrantedFrom(const Json& answer) {
  const Json& reward = answer.at("reward");
  return {.Currencies = AmountsFrom(reward.at("currencies")),
          .Items = AmountsFrom(reward.at("grant")),
          .Instances = answer.at("granted").get<std::vector<std::string>>()};
}

// Only "instance" and "count" may be missing, which gives an empty id and a count of 0. The checks
// use this reader for the player's items and for the catalogue alike.
std::shared_ptr<const IInventoryItem> ItemFrom(const Json& json) {
  return std::make_shared<InventoryItem>(
      ItemData{.Id = json.at("id"),
               .InstanceId = json.value("instance", ""),
               .Category = json.at("category"),
               .Name = json.at("name"),
               .Description = json.at("description"),
               .Count = AmountFrom(json, "count"),
               .Consumable = json.at("consumable"),
               .ItemSets = json.at("sets").get<std::vector<std::string>>(),
               .Properties = {EntriesFrom<std::string>(json.at("strings")), EntriesFrom<double>(json.at("numbers"))}});
}

// The names cross over: "progress" becomes Count, and "count" becomes MaxCount, the goal. Without
// "count" the goal is 0, which IsCompleted regards as reached from the start.
static SubAchievement StepFrom(const Json& json) {
  SubAchievement step{.Id = json.at("id"),
                      .Name = json.value("name", ""),
                      .Count = AmountFrom(json.at("progress")),
                      .MaxCount = AmountFrom(json, "count"),
                      .ClaimTime = AmountFrom(json.at("claimed"))};
  if (json.contains("text")) step.Properties = EntriesFrom<std::string>(json["text"]);
  if (json.contains("reward")) step.Reward = RewardsFrom(json["reward"]);
  return step;
}

std::vector<Achievement> AchievementsFrom(const Json& json) {
  std::vector<Achievement> all;
  for (const Json& one : json) {
    Achievement& achievement = all.emplace_back();
    // An achievement has the same members as a step, so StepFrom reads them. The cast assigns only
    // this base part; the members of Achievement itself are filled below.
    static_cast<SubAchievement&>(achievement) = StepFrom(one);
    achievement.Category = one.at("category");
    for (const Json& step : one.at("steps")) achievement.SubAchievements.push_back(StepFrom(step));
    achievement.Begins = AmountFrom(one, "begins");
    achievement.Ends = AmountFrom(one, "ends");
  }
  return all;
}

// Unlike in StepFrom, "text" and "reward" are required here. A ware without "begins", "ends" or
// "ready" gets 0 for them.
Ware WareFrom(const Json& json) {
  return {.Id = json.at("id"),
          .Name = json.at("name"),
          .Category = json.at("category"),
          .Cost = AmountsFrom(json.at("cost")),
          .Reward = RewardsFrom(json.at("reward")),
          .Properties = EntriesFrom<std::string>(json.at("text")),
          .Begins = AmountFrom(json, "begins"),
          .Ends = AmountFrom(json, "ends"),
          .Ready = AmountFrom(json, "ready"),
          .SoldOut = json.value("sold_out", false)};
}

Unlockable UnlockableFrom(const Json& json) {
  // {} and null both give an Unlockable with default values instead of an error. CheckNest
  // therefore accepts slots that hold nothing.
  if (json.empty()) return {};
  return {.Id = json.at("id"),
          .InstanceId = json.at("instance"),
          .Category = json.at("category"),
          .Name = json.at("name"),
          .StartCost = AmountsFrom(json.at("start_cost")),
          .Cost = AmountsFrom(json.at("cost")),
          .Reward = RewardsFrom(json.at("reward")),
          .Properties = EntriesFrom<std::string>(json.at("text")),
          .WaitTime = AmountFrom(json.at("wait")),
          .CompleteTime = AmountFrom(json, "ends"),
          .CanClaim = json.value("can_claim", false)};
}

Entries<Entries<std::string>> PlacementsFrom(const Json& json) {
  Entries<Entries<std::string>> placements;
  for (const auto& [id, properties] : json.items()) placements.emplace_back(id, EntriesFrom<std::string>(properties));
  return placements;
}

// "created" is read as a double, so it may have a fraction. If it is missing, the account dates
// from the start of 1970.
Account AccountFrom(const Json& json) {
  return {.UserId = json.at("user"),
          .GoogleId = json.value("google", ""),
          .Created = engine::DateTime::FromUnixSeconds(json.value("created", 0.0))};
}

// CheckSession has only seen to it that both tokens are strings. Whether they can be used shows
// here, when RestoreSession gives no session.
Session SessionFrom(const Json& json) {
  const auto session = RestoreSession(json.at("auth"), json.at("refresh"));
  if (!session) throw Unreachable("The answer to the sign-in makes no sense");
  return *session;
}

// Uses the names "strings" and "numbers", as ItemFrom does. Starting from Json::object() makes an
// empty list {} rather than null.
static Json ToJson(const Entries<ItemProperties>& byInstance) {
  Json json = Json::object();
  for (const auto& [instance, properties] : byInstance)
    json[instance] = {{"strings", ToJson(properties.Strings)}, {"numbers", ToJson(properties.Numbers)}};
  return json;
}
// Writes all eight members even if they are empty. Callers may add their own to the result, as the
// achievements do with "progress" and "reached".
Json ToJson(const Change& change) {
  Json nameGranted = Json::array();  // pairs, since an item may receive the id in several properties
  // nameGranted must already be an array here: then push_back adds [instance, key] as one element.
  // On an object the same call would add a member named after the instance, and a second key for
  // it would be lost.
  for (const auto& [instance, key] : change.NameGranted) nameGranted.push_back({instance, key});
  return {{"request", change.RequestId},
          {"currencies", ToJson(change.Currencies)},
          {"grant", ToJson(change.GrantItems)},
          {"consume", ToJson(change.ConsumeItems)},
          {"consumeInstances", ToJson(change.ConsumeInstances)},
          {"updates", ToJson(change.Updates)},
          {"was", ToJson(change.Was)},
          {"nameGranted", std::move(nameGranted)}};
}

// ---- checks of the answers ----

static void CheckSession(const Json& session) {
  for (const char* token : {"auth", "refresh"}) session.at(token).get_ref<const std::string&>();
}
static void CheckWallet(const Json& wallet) {
  // AmountsFrom allows amounts below 0, which a balance must not be. A balance of 0 is fine.
  for (const auto& [code, balance] : AmountsFrom(wallet))
    if (balance < 0) throw engine::FormatError(code + " is below 0");
}
// Insists on an array, since a loop over null would simply do nothing and let it pass as an empty
// list.
static void CheckItems(const Json& items) {
  for (const Json& item : items.get_ref<const Json::array_t&>()) ItemFrom(item);
}
static void CheckAchievements(const Json& achievements) {
  achievements.get_ref<const Json::array_t&>();
  AchievementsFrom(achievements);
}
// The times only have to be numbers; get() also takes fractions, which AmountFrom would refuse.
static void CheckLiveEvents(const Json& events) {
  for (const Json& event : events.get_ref<const Json::array_t&>()) {
    for (const char* text : {"name", "value"}) event.at(text).get_ref<const std::string&>();
    for (const char* time : {"begins", "ends"}) event.at(time).get<std::int64_t>();
  }
}
static void CheckStats(const Json& stats) {
  for (const char* kind : {"public", "private"}) AmountsFrom(stats.at(kind));
}
static void CheckStore(const Json& store) {
  for (const Json& ware : store.at("wares").get_ref<const Json::array_t&>()) WareFrom(ware);
  for (const char* part : {"counters", "targets"}) AmountsFrom(store.at(part));
}
// "slots", "waiting", "active", "max", "videos" and "cost" are all required, and so are both
// numbers within "videos".
static void CheckNest(const Json& nest) {
  for (const Json& slot : nest.at("slots").get_ref<const Json::array_t&>()) UnlockableFrom(slot);
  nest.at("waiting").get<std::vector<std::string>>();
  for (const char* number : {"active", "max"}) AmountFrom(nest.at(number));
  for (const char* number : {"left", "resets"}) AmountFrom(nest.at("videos").at(number));
  AmountsFrom(nest.at("cost"));
}
// "granted" is required, and so is a list of items, either as "all" or as "items". The other parts
// are checked only if the answer has them, so one check serves many procedures.
static void CheckBooking(const Json& answer) {
  answer.at("granted").get<std::vector<std::string>>();
  CheckItems(answer.at(answer.contains("all") ? "all" : "items"));
  if (answer.contains("gone")) answer["gone"].get<std::vector<std::string>>();
  if (answer.contains("wallet")) CheckWallet(answer["wallet"]);
  if (answer.contains("achievements")) CheckAchievements(answer["achievements"]);
  if (answer.contains("store")) CheckStore(answer["store"]);
  if (answer.contains("nest")) CheckNest(answer["nest"]);
  if (answer.contains("reward")) GrantedFrom(answer);
}

static void CheckAccount(const Json& answer) {
  AccountFrom(answer);
  // Once "all" is there, "wallet" becomes required as well.
  if (!answer.contains("all")) return;  // a plain "account" request has no items
  CheckItems(answer["all"]);
  CheckWallet(answer.at("wallet"));
}

Json Checked(const std::string& procedure, Json answer) {
  // Built once, at the first call. The table holds readers such as PlacementsFrom directly,
  // because std::function<void(...)> discards what they return. To check a new procedure, add it
  // here; without an entry, its answer only has to be an object or an array.
  static const std::map<std::string, std::function<void(const Json&)>, std::less<>> checks = {
      {"signIn", &CheckSession},
      {"renew", &CheckSession},
      {"liveSignIn", &CheckSession},
      {"account", &CheckAccount},
      {"flags", [](const Json& json) { json.get_ref<const Json::object_t&>(); }},
      {"liveEvents", &CheckLiveEvents},
      {"experiments", &EntriesFrom<std::string>},
      {"wallet", [](const Json& json) { CheckWallet(json.at("wallet")); }},
      {"placements", &PlacementsFrom},
      {"items", &CheckItems},
      {"catalogue", &CheckItems},
      {"stats", &CheckStats},
      {StatsCounted, &CheckStats},
      {"achievements", &CheckAchievements},
      {"store", &CheckStore},
      {NakamaSystem::ChangeMade, &CheckBooking},
      {"buy", &CheckBooking},
      {"nest", &CheckNest},
      {"custom_rpc_id_unlockables_create", &CheckBooking},
      {UnlockablesSystem::WaitsShortened, &CheckBooking},
      {"startUnlockable", &CheckBooking},
      {"finishUnlockable", &CheckBooking},
      {"claimUnlockable", &CheckBooking},
      {"buyUnlockableSlot", &CheckBooking},
      {"updateAchievements", &CheckBooking},
      {"claimAchievements", &CheckBooking},
      {"claimFormerAchievements", &CheckBooking},
  };
  try {
    // Refuses a bare number, text or null for any procedure, even one without an entry in the
    // table.
    if (!answer.is_structured()) throw engine::FormatError(answer.dump());
    if (const auto check = checks.find(procedure); check != checks.end()) check->second(answer);
    return answer;
  } catch (const std::exception& error) {
    // The exceptions of the JSON library derive from std::exception, so a missing member, a wrong
    // type and a FormatError all end here. The message names the procedure and keeps the cause.
    throw Unreachable("The answer to " + procedure + " makes no sense: " + error.what());
  }
}

}  // namespace services
