#include "game/account/records/file_save_data_storage.h"

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace Vantor::SaveSystem {

static std::filesystem::path SaveDataPath() { return DataFolder() / "SaveData" / "anonymous.json"; }

void SaveData::Describe(TypeBuilder<SaveData>& type) {
  type.Field("_Version", &SaveData::Version)
      .Field("_DebugMenuStateData", &SaveData::DebugMenuStateData)
      .Field("_ExplorationScoutSaveData", &SaveData::ExplorationScoutSaveData)
      .Field("_LastScoutRunResults", &SaveData::LastScoutRunResults)
      .Field("_OptionsSaveData", &SaveData::OptionsSaveData);
}

void FileSaveDataStorage::Describe(TypeBuilder<FileSaveDataStorage>&) {}

void FileSaveDataStorage::SetData(SaveData data) {
  if (!Data_) Data_ = std::make_unique<SaveData>();
  *Data_ = std::move(data);
}

void FileSaveDataStorage::Load(CompleteHandler completeHandler) {
  SaveData loaded;
  ReadOrSetAside(SaveDataPath(), [&](const std::string& text) { loaded = FromJson<SaveData>(text); });
  SetData(std::move(loaded));
  Known_ = ToJson(*Data_);
  if (completeHandler) completeHandler(true, {});
}

// Tells whoever asked, or the log, how it went.
template <class F>
static void Try(F work, const ISaveDataStorage<SaveData>::CompleteHandler& completeHandler) {
  std::string problem;
  try {
    work();
  } catch (const std::exception& error) {
    problem = error.what();
    if (!completeHandler) LogError(problem);
  }
  if (completeHandler) completeHandler(problem.empty(), problem);
}

// Another game on the same folder may have written since: its parts stay, apart from those that changed here.
static std::string WithPartsOfOtherGame(const std::string& mine, const std::string& known) {
  const std::optional<std::string> there = ReadFile(SaveDataPath());
  if (!there || *there == known || known.empty()) return mine;
  try {
    const auto before = ParseMessage(known), others = ParseMessage(*there);
    auto all = ParseMessage(mine);
    for (const auto& [part, value] : others.items())
      if (all.contains(part) && before.contains(part) && all[part] == before[part]) all[part] = value;
    return all.dump();
  } catch (const std::exception&) {  // it was damaged meanwhile
    return mine;
  }
}

void FileSaveDataStorage::Save(CompleteHandler completeHandler) {
  if (!Data_) throw InvalidOperation("No data present to save.");
  Try(
      [&] {
        std::string mine = ToJson(*Data_);
        WriteFile(SaveDataPath(), WithPartsOfOtherGame(mine, Known_));
        Known_ = std::move(mine);
      },
      completeHandler);
}

void FileSaveDataStorage::DeleteSaveFile(CompleteHandler completeHandler) {
  Try(
      [&] {
        DeleteFile(SaveDataPath());
        OnSaveFileDeleted();
      },
      completeHandler);
}

}  // namespace Vantor::SaveSystem
