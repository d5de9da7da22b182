#include "game/account/records/file_save_data_storage.h"

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/text_hash.h"

namespace Vantor::SaveSystem {

using Json = nlohmann::ordered_json;

static std::filesystem::path SaveDataPath() { return DataFolder() / "SaveData" / "anonymous.json"; }
static std::filesystem::path SparePath() { return DataFolder() / "SaveData" / "anonymous.spare.json"; }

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

// Empty when there is none of use.
static Json ReadStored(const std::filesystem::path& file) {
  Json stored = Json::object();
  ReadOrSetAside(file, [&stored](const std::string& text) {
    Json whole = ParseMessage(text);
    if (!whole.is_object()) throw FormatError("not a record");
    stored = std::move(whole);
  });
  return stored;
}

// Tells what nobody has written: a damaged letter in a name would lose all that stands below it. Older files lack it.
static constexpr const char* Sum = "_Sum";

static std::string WithSum(Json all) {
  all.erase(Sum);
  all[Sum] = TextHash(all.dump());
  return all.dump();
}
static bool IsDamaged(Json stored) {
  const Json sum = stored.value(Sum, Json());
  stored.erase(Sum);
  return !sum.is_null() && sum != TextHash(stored.dump());
}

// All fields that can be read.
static void Overwrite(SaveData& data, const Json& stored, const std::filesystem::path& file) {
  try {
    OverwriteFromJson(stored.dump(), data);
    if (IsDamaged(stored)) throw FormatError("it is not as it was written");
  } catch (const FormatError& error) {
    CopyAside(file, error.what());
  }
}

void FileSaveDataStorage::Load(CompleteHandler completeHandler) {
  Json main = ReadStored(SaveDataPath()), spare = Json::object();
  bool isWhole = !main.empty() && !IsDamaged(main);
  try {
    spare = ReadStored(SparePath());
    if (!isWhole && !main.empty() && main == spare) {  // no damage: an older game leaves the sum as it was
      main.erase(Sum);
      spare = main;
      isWhole = true;
    }
    if (isWhole && (spare != main || !main.contains(Sum)))  // of an older game, or killed before the second was written
      for (const auto& file : {SaveDataPath(), SparePath()}) WriteFile(file, WithSum(main));
  } catch (const FileError& error) {
    if (!isWhole) throw;
    LogError(error.what());
  }
  SaveData loaded;  // a field that the later of two files lacks stays as the earlier one had it
  if (isWhole) Overwrite(loaded, spare, SparePath());
  Overwrite(loaded, main, SaveDataPath());
  if (!isWhole) Overwrite(loaded, spare, SparePath());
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

// Names that only the file has come first: should one be a former name, the present one counts, which follows.
static Json WithUnknownParts(const Json& mine, const Json& there) {
  if (!mine.is_object() || !there.is_object()) return mine;
  Json all = Json::object();
  for (const auto& [name, value] : there.items())
    if (!mine.contains(name)) all[name] = value;
  for (const auto& [name, value] : mine.items())
    all[name] = there.contains(name) ? WithUnknownParts(value, there[name]) : value;
  return all;
}

// Another game on the same folder may have written since: its parts stay, apart from those that changed here.
static Json WithPartsOfOtherGames(const Json& mine, const Json& before, const Json& there) {
  Json all = WithUnknownParts(mine, there);
  for (const auto& [part, value] : there.items())
    if (mine.contains(part) && before.contains(part) && mine[part] == before[part]) all[part] = value;
  return all;
}

void FileSaveDataStorage::Save(CompleteHandler completeHandler) {
  if (!Data_) throw InvalidOperation("No data present to save.");
  IsKept_ = false;
  Try(
      [&] {
        std::string mine = ToJson(*Data_);
        Json there = ReadStored(SaveDataPath());
        if (there.empty() || IsDamaged(there)) there = ReadStored(SparePath());
        const std::string all = WithSum(WithPartsOfOtherGames(ParseMessage(mine), ParseMessage(Known_), there));
        WriteFile(SaveDataPath(), all);
        Known_ = std::move(mine);
        WriteFileOften(SparePath(), all);  // the main one is safe on the disk by now: nobody waits for the spare
        IsKept_ = true;
      },
      completeHandler);
  if (!IsKept_ && !Retry_.Running()) StartRoutine(Retry_, SaveOnceThereIsRoom());
}

Routine FileSaveDataStorage::SaveOnceThereIsRoom() {
  while (!IsKept_) {
    co_await RealSeconds(5);
    if (!IsKept_) Save([](bool, const std::string&) {});  // the log knows
  }
}

void FileSaveDataStorage::OnApplicationQuit() {
  if (!IsKept_) Save();
}

void FileSaveDataStorage::DeleteSaveFile(CompleteHandler completeHandler) {
  Try(
      [&] {
        for (const auto& file : {SaveDataPath(), SparePath()}) DeleteFile(file);
        IsKept_ = true;
        OnSaveFileDeleted();
      },
      completeHandler);
}

}  // namespace Vantor::SaveSystem
