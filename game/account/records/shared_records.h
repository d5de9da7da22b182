#pragma once
#include <nlohmann/json_fwd.hpp>

#include "game/names.h"
#include "services/backend/change.h"

// Several devices of the player save the same records, and the outbox may send those of a device days later.
namespace Vantor::CustomMetaData {

// What the outbox still holds of all records, by instance id; and a record as it will be once that is booked.
nlohmann::ordered_json UnbookedUpdates();
InventoryItem WithUpdates(const IInventoryItem& record, const nlohmann::ordered_json& updates);

// Fills `Was` with what this device knows of the records, so that the backend refuses the change if another device has
// altered one.
void BaseOnKnownRecords(Change& change);
// For Outbox::BaseAnew. Counts videos upon the shop's record that the backend holds now. Of the other records, those
// that another device has altered stay; but a day gives way to a later one, and values only for themselves.
bool BaseAnew(nlohmann::ordered_json& request, const nlohmann::ordered_json& items);

}  // namespace Vantor::CustomMetaData
