#pragma once
#include "game/account/records/custom_meta_data_system.h"

namespace Vantor {

// A number that the player keeps on all devices. Of two devices, the one that has set it last counts.
struct NumberOnRecord {
  using Records = CustomMetaData::CustomMetaDataSystem;
  const char* Key;

  int Get(int otherwise = 0) const {
    const Records* const records = Records::Instance();
    return records ? records->GetInt(Key, otherwise) : otherwise;
  }
  void Set(int number) const {
    if (Records* const records = Records::Instance()) records->SetInt(Key, number);
  }
};
inline constexpr NumberOnRecord NewPets{"HasNewPet"};  // how many pets the player has not seen yet

}  // namespace Vantor
