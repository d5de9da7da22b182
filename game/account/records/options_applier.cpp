/*
 * Connects receivers to the OptionsChanged event of the stored settings, with the receiver itself
 * as the owner of its listener, so that UnLink can find it again.
 */
#include "game/account/records/options_applier.h"

#include "framework/objects/service_locator.h"

namespace Vantor {

// A receiver must also be an Object, else the cast throws std::bad_cast.
static Object* ObjectOf(IOptionsReceiver& receiver) { return &dynamic_cast<Object&>(receiver); }

OptionsApplier::OptionsApplier() : storage_(ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>()) {}

void OptionsApplier::Link(IOptionsReceiver& receiver) const {
  if (!storage_) return;
  // The storage must already hold data here, as Data() is used without a check.
  OptionsSaveData& options = storage_->Data()->OptionsSaveData;
  options.OptionsChanged.Add(ObjectOf(receiver),
                             [&receiver](const OptionsSaveData& changed) { receiver.ApplyOptions(changed); });
  receiver.ApplyOptions(options);
}

void OptionsApplier::UnLink(IOptionsReceiver& receiver) const {
  if (storage_) storage_->Data()->OptionsSaveData.OptionsChanged.RemoveOwner(ObjectOf(receiver));
}

}  // namespace Vantor
