#pragma once
#include <nlohmann/json_fwd.hpp>

#include "game/names.h"
#include "services/backend/change.h"

// Several devices of the player save the same records, and the outbox may send those of a device days later.
namespace Vantor::CustomMetaData {

// What the outbox still holds of all records, by instance id; and a record as it will be once that is booked.
nlohmann::ordered_json UnbookedUpdates();
InventoryItem WithUpdates(const IInventoryItem& record, const nlohmann::ordered_json& updates);

// Whether another device has saved a later day than that of `own`.
bool HoldsLaterDay(const IInventoryItem& record, const Entries<std::string>& own);

// Fills `Was` with what this device knows of the records, so that the backend refuses the change if another device has
// altered one.
void BaseOnKnownRecords(Change& change);
// For Outbox::BaseAnew. Counts videos upon the shop's record that the backend holds now. The quests of a day give way
// to those of a later day, and to others of the same day; a login gives way to one of the same day or a later one.
// Values and the season's record are the newest ones, unless they have waited: then what another device has written
// since stays. Anything else, such as gear, gives way.
bool BaseAnew(nlohmann::ordered_json& request, const nlohmann::ordered_json& items, bool hasWaited);

}  // namespace Vantor::CustomMetaData
