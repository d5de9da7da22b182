#pragma once
#include <nlohmann/json_fwd.hpp>

#include "game/names.h"
#include "services/backend/change.h"

// Several devices of the player save the same records, and the outbox may send those of a device days later.
namespace Vantor::CustomMetaData {

// What the outbox still holds of all records, by instance id; and a record as it will be once that is booked.
nlohmann::ordered_json UnbookedUpdates();
InventoryItem WithUpdates(const IInventoryItem& record, const nlohmann::ordered_json& updates);

// For Outbox::BaseAnew. Counts videos upon the shop's record that the backend holds now, and joins the login streaks of
// two devices. The quests of a day give way to those of a later day, and to others of the same day; the record of a
// season gives way to that of a later one. Else only those properties are written that this game has changed, and of
// values by name and the chosen season only those that no other device has set later. Anything else, such as gear,
// gives way.
bool BaseAnew(nlohmann::ordered_json& request, const nlohmann::ordered_json& items);

}  // namespace Vantor::CustomMetaData
