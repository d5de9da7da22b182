#include "services/local/catalogue.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"

namespace services {

Json ReadAuthored(const std::string& name, Json otherwise) {
  try {
    return Json::parse(engine::ReadAsset("services/" + name + ".json").value());
  } catch (const std::exception& error) {
    engine::LogError("services/" + name + ".json: " + error.what());
    return otherwise;
  }
}

Catalogue::Catalogue() : startStats_({{"public", Json::object()}, {"private", Json::object()}}) {
  const Json kinds = ReadAuthored("items", Json::object());
  for (const auto& [category, kind] : kinds.items()) {
    for (const Json& item : kind["items"]) {
      const std::string id = item["id"];
      Json card = {{"id", id},
                   {"category", category},
                   {"name", item.value("name", id)},
                   {"description", item.value("description", "")},
                   {"sets", item.value("sets", Json::array())},
                   {"consumable", kind.value("consumable", false)},
                   {"strings", item.value("text", Json::object())},
                   {"numbers", item.value("numbers", Json::object())}};
      cards_.push_back(card);
      items_[id] = {std::move(card), kind.value("granted", Json::object()), kind.value("stackable", false)};
      if (item.contains("start")) startItems_[id] = item["start"];
    }
  }
  const Json currencies = ReadAuthored("currencies", Json::array());
  for (const Json& currency : currencies) startWallet_[currency["id"].get<std::string>()] = currency.value("start", 0);

  const Json flags = ReadAuthored("flags", Json::object());
  for (const auto& [name, value] : flags.items())
    flags_[name] = value.is_string() ? value.get<std::string>() : value.dump();
  flags_["RavAdod-Powers"] = ReadAuthored("powers", Json::object()).dump();

  startStats_ = ReadAuthored("statistics", startStats_);
  const Json stats = flags.value("RavAdod-StatDefinitions", Json::object()).value("stat_definitions", Json::array());
  for (const Json& stat : stats) startStats_["public"].emplace(stat["id"].get<std::string>(), 0);
}

const Catalogue::Item* Catalogue::Find(const std::string& id) const {
  const auto found = items_.find(id);
  return found == items_.end() ? nullptr : &found->second;
}
bool Catalogue::HasCurrency(const std::string& code) const { return startWallet_.contains(code); }

}  // namespace services
