#pragma once
#include <nlohmann/json_fwd.hpp>

#include "game/names.h"
#include "services/backend/change.h"

// Several devices of the player save the same records, and the outbox may send those of a device days later.
namespace Vantor::CustomMetaData {

// What the outbox still holds of all records, by instance id; and a record as it will be once that is booked.
nlohmann::ordered_json UnbookedUpdates();
InventoryItem WithUpdates(const IInventoryItem& record, const nlohmann::ordered_json& updates);

// Whether another device has saved a later day than that of `own`. Then the later one stays.
bool HoldsLaterDay(const IInventoryItem& record, const Entries<std::string>& own);

// For changes that the outbox may send days later: lets BaseAnew decide if another device has saved the same records.
void BaseOnKnownRecords(Change& change);
// For Outbox::BaseAnew. Counts videos upon the shop's record that the backend holds now. Of other records, a later day,
// other quests of the same day, and values that another device has written stay.
bool BaseAnew(nlohmann::ordered_json& request, const nlohmann::ordered_json& items);

}  // namespace Vantor::CustomMetaData
