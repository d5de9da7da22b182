#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/account/records/save_data.h"

namespace Vantor::SaveSystem {

// Keeps the SaveData in a file: a service of type ISaveDataStorage<SaveData>. The file holds all of the new state or
// all of the old, and what a newer game has added. What is missing or cannot be read comes from a second file like it.
class FileSaveDataStorage final : public Component, public ISaveDataStorage<SaveData> {
 public:
  static void Describe(TypeBuilder<FileSaveDataStorage>& type);

  SaveData* Data() override { return Data_.get(); }
  void SetData(SaveData data) override;  // those who hold a part of it go on with the new one
  void Save(CompleteHandler completeHandler = {}) override;
  bool IsKept() const override { return IsKept_; }
  void Load(CompleteHandler completeHandler = {}) override;
  void DeleteSaveFile(CompleteHandler completeHandler = {}) override;  // Data() stays: its owner replaces it

  void OnApplicationQuit() override;

  Event<> OnSaveFileDeleted;  // the player starts over

 private:
  Routine SaveOnceThereIsRoom();

  std::unique_ptr<SaveData> Data_;
  std::string Known_ = "{}";  // Data_ as it was read or written last
  bool IsKept_ = true;
  RoutineHandle Retry_;
};

}  // namespace Vantor::SaveSystem
