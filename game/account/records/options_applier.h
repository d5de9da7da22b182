#pragma once
#include "game/account/records/save_data.h"

namespace Vantor {

// An object that follows the player's settings.
class IOptionsReceiver {
 public:
  virtual ~IOptionsReceiver() = default;
  virtual void ApplyOptions(const OptionsSaveData& options) = 0;
};

// Tells receivers the player's settings, at once and after each change.
//   OptionsApplier().Link(*this);
class OptionsApplier {
 public:
  OptionsApplier();
  // Until UnLink, or the receiver's end. Does nothing in a sample or test without a save file.
  void Link(IOptionsReceiver& receiver) const;
  void UnLink(IOptionsReceiver& receiver) const;

 private:
  ISaveDataStorage<SaveSystem::SaveData>* storage_;
};

}  // namespace Vantor
