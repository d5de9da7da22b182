#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/tutorial/ftue_sequence_data.h"

namespace Vantor::FTUE {

// Makes the FTUEManager and its overlay, and loads the collection of lessons that live data names.
class InitializeFTUEManagerBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeFTUEManagerBootStep>& type);
  Routine Run() override;

 private:
  std::vector<Ref<FTUECollectionData>> Collections_;  // the first is used if live data names none of them
};

}  // namespace Vantor::FTUE
