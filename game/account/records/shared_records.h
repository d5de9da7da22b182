#pragma once
#include <nlohmann/json_fwd.hpp>

#include "game/names.h"
#include "services/backend/change.h"

// Several devices of the player save the same records, and the outbox may send those of a device days later.
namespace Vantor::CustomMetaData {

// What the outbox still holds of all records, by instance id; and a record as it will be once that is booked.
nlohmann::ordered_json UnbookedUpdates();
InventoryItem WithUpdates(const IInventoryItem& record, const nlohmann::ordered_json& updates);

// For Outbox::BaseAnew, when another device has changed a record, too. Of any record, only those properties are written
// that this game has changed; if their times are saved, as those of values by name and of the chosen season, only those
// that no other device has set later. Some records have rules of their own:
// - the shop's: videos are counted upon what the backend holds now
// - login streaks: the days of both devices are joined
// - quests of a day: give way to those of a later day, and to others of the same day
// - a season: gives way to a later one
// Items that are no records, such as gear, give way.
bool BaseAnew(nlohmann::ordered_json& request, const nlohmann::ordered_json& items);

}  // namespace Vantor::CustomMetaData
