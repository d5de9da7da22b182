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
// For Outbox::BaseAnew. Counts videos upon the shop's record that the backend holds now. A record of a day gives way to
// that of a later day, and to other quests of the same day. Values and the season's record are the newest ones, unless
// they have waited: then what another device has written since stays. Anything else, such as gear, gives way.
bool BaseAnew(nlohmann::ordered_json& request, const nlohmann::ordered_json& items, bool hasWaited);

}  // namespace Vantor::CustomMetaData
