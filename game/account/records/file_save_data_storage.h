#pragma once
#include <filesystem>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/account/records/save_data.h"

namespace Vantor::SaveSystem {

// Stores SaveData in a file, as a service of type ISaveDataStorage<SaveData>. A write replaces the whole file or
// nothing, and keeps fields added by a newer game. A second file fills in what the first one lacks. Several games may
// use the same folder: Save also takes over what the others have changed.
class FileSaveDataStorage final : public Component, public ISaveDataStorage<SaveData> {
 public:
  static void Describe(TypeBuilder<FileSaveDataStorage>& type);
  static constexpr int SaveDataVersion = 1;  // nothing reads it: all versions so far are compatible
  static std::filesystem::path BasePath();  // the folder of SaveDataPath
  static std::filesystem::path SaveDataPath();

  SaveData* Data() override { return Data_.get(); }
  void SetData(SaveData data) override;  // references to parts of the data stay valid
  void Save(CompleteHandler completeHandler = {}) override;
  bool IsKept() const override { return IsKept_; }
  void Load(CompleteHandler completeHandler = {}) override;
  void DeleteSaveFile(CompleteHandler completeHandler = {}) override;  // Data() stays; the caller replaces it

  void OnApplicationQuit() override;

  Event<> OnSaveFileDeleted;  // raised when the player starts over

 private:
  Routine SaveOnceThereIsRoom();

  bool SkipOnlinePersistence_ = true;  // false: Save reports no success, because nothing is saved online
  std::unique_ptr<SaveData> Data_;
  std::string Known_ = "{}";  // the data as JSON, as last read or written
  bool IsKept_ = true;
  RoutineHandle Retry_;
};

}  // namespace Vantor::SaveSystem
