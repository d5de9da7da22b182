#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/account/records/save_data.h"

namespace Vantor::SaveSystem {

// Keeps the SaveData in a file: a service of type ISaveDataStorage<SaveData>. The file holds all of the new state or
// all of the old. One that cannot be read is set aside, and the player starts with a new one.
class FileSaveDataStorage final : public Component, public ISaveDataStorage<SaveData> {
 public:
  static void Describe(TypeBuilder<FileSaveDataStorage>& type);

  SaveData* Data() override { return Data_.get(); }
  void SetData(SaveData data) override;  // those who hold a part of it go on with the new one
  void Save(CompleteHandler completeHandler = {}) override;
  void Load(CompleteHandler completeHandler = {}) override;
  void DeleteSaveFile(CompleteHandler completeHandler = {}) override;  // Data() stays: its owner replaces it

  Event<> OnSaveFileDeleted;  // the player starts over

 private:
  std::unique_ptr<SaveData> Data_;
  std::string Known_;  // Data_ as it was read or written last
};

}  // namespace Vantor::SaveSystem
