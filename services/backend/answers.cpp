#include "services/backend/answers.h"

namespace services {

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

Account AccountFrom(const Json& json) {
  return {.UserId = json.at("user"),
          .GoogleId = json.value("google", ""),
          .Created = engine::DateTime::FromUnixSeconds(json.value("created", 0.0))};
}

Json ToJson(const Change& change) {
  Json updates = Json::object();
  for (const auto& [instance, properties] : change.Updates)
    updates[instance] = {{"strings", ToJson(properties.Strings)}, {"numbers", ToJson(properties.Numbers)}};
  return {{"request", change.RequestId},
          {"currencies", ToJson(change.Currencies)},
          {"grant", ToJson(change.GrantItems)},
          {"consume", ToJson(change.ConsumeItems)},
          {"consumeInstances", ToJson(change.ConsumeInstances)},
          {"updates", std::move(updates)}};
}

}  // namespace services
