/*
 * Turns the authored JSON into tables that later calls only read. The constructor does all the
 * loading: ReadAuthored delivers a whole document of the expected type, ReadEach confines a fault
 * to one entry, and Add checks an item before storing it. Some steps build on earlier ones: the
 * public statistics are filled from two files, and the order decides which start value wins.
 */
#include "services/local/catalogue.h"

#include "engine/data/json_parser.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "services/backend/answers.h"

namespace services {

// `otherwise` also sets the expected type: `[]` demands an array, `{}` an object. A mismatch is
// thrown inside the try, so it ends like any other fault, in the log or as NotFound.
Json ReadAuthored(const std::string& name, Json otherwise, bool isNeeded) {
  try {
    Json read = engine::ParseMessage(engine::ReadAsset("services/" + name + ".json").value());
    if (read.type() != otherwise.type())
      throw engine::FormatError(std::string("expected ") + otherwise.type_name() + ", found " + read.type_name());
    return read;
  } catch (const std::exception& error) {
    const std::string fault = "services/" + name + ".json: " + error.what();
    if (isNeeded) throw engine::NotFound("assets/services must lie beside the program. " + fault);
    engine::LogError(fault);
    return otherwise;
  }
}

void ReadEach(const std::string& where, const Json& entries,
              const std::function<void(const std::string& name, const Json& entry)>& read) {
  // For an array, items() gives the index as the name, so the log calls the third currency "2".
  for (const auto& [name, entry] : entries.items()) {
    try {
      read(name, entry);
    } catch (const std::exception& error) {
      engine::LogError("services/" + where + ", " + name + ": " + error.what());
    }
  }
}

Catalogue::Catalogue(bool needsAllFiles) : startStats_({{"public", Json::object()}, {"private", Json::object()}}) {
  const auto read = [&](const std::string& name, Json otherwise) {
    return ReadAuthored(name, std::move(otherwise), needsAllFiles);
  };
  for (const char* name : {"achievements", "live_events", "progressions", "store"})
    files_[name] = read(name, Json::array());
  for (const char* name : {"rewards", "unlockables"}) files_[name] = read(name, Json::object());

  // Two levels, so that a faulty item costs only itself, while a category without "items" is
  // skipped whole.
  ReadEach("items.json", read("items", Json::object()), [this](const std::string& category, const Json& kind) {
    ReadEach("items.json, " + category, kind.at("items"),
             [&](const std::string&, const Json& item) { Add(category, kind, item); });
  });
  ReadEach("currencies.json", read("currencies", Json::array()), [this](const std::string&, const Json& currency) {
    startWallet_[currency.at("id").get<std::string>()] = AmountFrom(currency, "start");
  });

  ReadEach("placements.json", read("placements", Json::object()),
           [this](const std::string& id, const Json& properties) {
             placements_[id] = ToJson(EntriesFrom<std::string>(properties));
           });

  ReadEach("experiments.json", read("experiments", Json::object()),
           [this](const std::string& name, const Json& shares) { experiments_[name] = ToJson(AmountsFrom(shares)); });

  // Kept in a variable because it is used twice: as texts here, and as JSON for the definitions of
  // statistics below.
  const Json flags = read("flags", Json::object());
  // dump() would put quotes around a string, so strings are copied as they are; `true` becomes the
  // text "true".
  for (const auto& [name, value] : flags.items())
    flags_[name] = value.is_string() ? value.get<std::string>() : value.dump();
  // The whole document becomes one flag. Being set after the loop, it replaces an entry of that
  // name in flags.json.
  flags_["RavAdod-Powers"] = read("powers", Json::object()).dump();

  ReadEach("statistics.json", read("statistics", startStats_),
           [this](const std::string& kind, const Json& stats) { startStats_[kind] = ToJson(AmountsFrom(stats)); });
  // Must follow statistics.json, which replaces whole groups. emplace leaves existing entries
  // alone: a statistic that starts at 5 there keeps 5, and one that is only defined here starts at
  // 0.
  ReadEach("flags.json", flags, [this](const std::string& name, const Json& flag) {
    if (name != "RavAdod-StatDefinitions") return;
    for (const Json& stat : flag.at("stat_definitions"))
      startStats_["public"].emplace(stat.at("id").get<std::string>(), 0);
  });
}

// Drops properties of the wrong type, and logs them; the item stays.
static Json Properties(const Json& item, const std::string& part, Json::value_t kind) {
  const Json authored = item.value(part, Json::object());
  Json fitting = Json::object();
  for (const auto& [name, value] : authored.items()) {
    // The parser gives 3 an integer type and 3.5 a float type, so comparing types alone would drop
    // whole numbers.
    if (value.type() == kind || (value.is_number() && kind == Json::value_t::number_float)) {
      fitting[name] = value;
    } else {
      engine::LogError("services/items.json, " + item.value("id", "") + ", " + part + "." + name + ": expected a " +
                       Json(kind).type_name() + ", found " + value.dump());
    }
  }
  return fitting;
}

// Everything that may reject the item comes before the first store, so a rejected item leaves no
// trace in the start items, the cards or the lookup.
void Catalogue::Add(const std::string& category, const Json& kind, const Json& item) {
  const std::string id = item.at("id");
  Json card = {{"id", id},
               {"category", category},
               {"name", item.value("name", id)},
               {"description", item.value("description", "")},
               {"sets", item.value("sets", Json::array())},
               {"consumable", kind.value("consumable", false)},
               {"strings", Properties(item, "text", Json::value_t::string)},
               {"numbers", Properties(item, "numbers", Json::value_t::number_float)}};
  ItemFrom(card);  // throws if the game could not read it
  Item added{.Card = card,
             .Granted = kind.value("granted", Json::object()),
             .Again = kind.value("again", Json()),
             .Stackable = kind.value("stackable", false)};
  // The result is dropped; the call is made for its checks alone.
  EntriesFrom<double>(added.Granted);
  const std::int64_t start = AmountFrom(item, "start");
  if (start < 0 || start > 1000) throw engine::FormatError("start: nobody begins with " + std::to_string(start));
  // Unlike the wallet, the start items leave out zeros.
  if (start > 0) startItems_[id] = start;
  cards_.push_back(std::move(card));
  items_[id] = std::move(added);
}

// Null if the id is unknown. The pointer leads into the map, so it must not outlive the catalogue.
const Catalogue::Item* Catalogue::Find(const std::string& id) const {
  const auto found = items_.find(id);
  return found == items_.end() ? nullptr : &found->second;
}
// Works for currencies that start at 0 too, since the key counts and not the amount.
bool Catalogue::HasCurrency(const std::string& code) const { return startWallet_.contains(code); }

}  // namespace services
