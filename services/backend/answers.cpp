#include "services/backend/answers.h"

#include <nlohmann/json.hpp>

namespace services {

template <class T>
static Entries<T> EntriesFrom(const Json& json) {
  Entries<T> entries;
  entries.reserve(json.size());
  for (const auto& [name, value] : json.items()) entries.emplace_back(name, value.template get<T>());
  return entries;
}
template <class T>
static Json FromEntries(const Entries<T>& entries) {
  Json json = Json::object();
  for (const auto& [name, value] : entries) json[name] = value;
  return json;
}

std::shared_ptr<const IInventoryItem> ItemFrom(const Json& json) {
  return std::make_shared<InventoryItem>(
      ItemData{.Id = json.at("id"),
               .InstanceId = json.value("instance", ""),
               .Category = json.at("category"),
               .Name = json.at("name"),
               .Description = json.at("description"),
               .Count = json.value("count", std::int64_t{0}),
               .Consumable = json.at("consumable"),
               .ItemSets = json.at("sets").get<std::vector<std::string>>(),
               .Properties = {EntriesFrom<std::string>(json.at("strings")), EntriesFrom<double>(json.at("numbers"))}});
}

Amounts AmountsFrom(const Json& json) { return EntriesFrom<std::int64_t>(json); }

Account AccountFrom(const Json& json) {
  return {.UserId = json.at("user"),
          .GoogleId = json.value("google", ""),
          .Created = engine::DateTime::FromUnixSeconds(json.value("created", 0.0))};
}

Json ToJson(const Change& change) {
  Json updates = Json::object();
  for (const auto& [instance, properties] : change.Updates)
    updates[instance] = {{"strings", FromEntries(properties.Strings)}, {"numbers", FromEntries(properties.Numbers)}};
  return {{"request", change.RequestId},
          {"currencies", FromEntries(change.Currencies)},
          {"grant", FromEntries(change.GrantItems)},
          {"consume", FromEntries(change.ConsumeItems)},
          {"consumeInstances", FromEntries(change.ConsumeInstances)},
          {"updates", std::move(updates)}};
}
Change ChangeFrom(const Json& json) {
  Change change{.Currencies = AmountsFrom(json.at("currencies")),
                .GrantItems = AmountsFrom(json.at("grant")),
                .ConsumeItems = AmountsFrom(json.at("consume")),
                .ConsumeInstances = AmountsFrom(json.at("consumeInstances")),
                .RequestId = json.at("request")};
  for (const auto& [instance, properties] : json.at("updates").items())
    change.Updates.emplace_back(instance, ItemProperties{EntriesFrom<std::string>(properties.at("strings")),
                                                         EntriesFrom<double>(properties.at("numbers"))});
  return change;
}

}  // namespace services
