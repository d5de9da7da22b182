#include "game/account/records/file_save_data_storage.h"

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/text_hash.h"

namespace Vantor::SaveSystem {

using Json = nlohmann::ordered_json;

std::filesystem::path FileSaveDataStorage::BasePath() { return DataFolder() / "SaveData"; }
std::filesystem::path FileSaveDataStorage::SaveDataPath() { return BasePath() / "anonymous.json"; }
static std::filesystem::path SparePath() { return SpareOf(FileSaveDataStorage::SaveDataPath()); }

void FileSaveDataStorage::Describe(TypeBuilder<FileSaveDataStorage>& type) {
  type.Field("SkipOnlinePersistence", &FileSaveDataStorage::SkipOnlinePersistence_);
}

void FileSaveDataStorage::SetData(SaveData data) {
  if (!Data_) Data_ = std::make_unique<SaveData>();
  std::swap(data.OptionsSaveData.OptionsChanged, Data_->OptionsSaveData.OptionsChanged);  // listeners stay
  *Data_ = std::move(data);
}

// Empty if the file is missing or unreadable; an unreadable file is set aside.
static Json ReadStored(const std::filesystem::path& file) {
  Json stored = Json::object();
  ReadOrSetAside(file, [&stored](const std::string& text) {
    Json whole = ParseMessage(text);
    if (!whole.is_object()) throw FormatError("not a record");
    stored = std::move(whole);
  });
  return stored;
}

// A checksum in the file. Without it a damaged letter in a field's name would silently lose that field. Older files
// have none.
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

// Overwrites all fields that can be read. Keeps a copy of the file if it is damaged.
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
    if (!isWhole && !main.empty() && main == spare) {  // not damaged: an older game has kept the old sum
      main.erase(Sum);
      spare = main;
      isWhole = true;
    }
    if (isWhole && (spare != main || !main.contains(Sum)))  // by an older game, or killed between the two writes
      for (const auto& file : {SaveDataPath(), SparePath()}) WriteFile(file, WithSum(main));
  } catch (const FileError& error) {
    if (!isWhole) throw;
    LogError(error.what());
  }
  SaveData loaded;  // reads the older file first, so that it fills in what the newer one lacks
  if (isWhole) Overwrite(loaded, spare, SparePath());
  Overwrite(loaded, main, SaveDataPath());
  if (!isWhole) Overwrite(loaded, spare, SparePath());
  SetData(std::move(loaded));
  Known_ = ToJson(*Data_);
  if (completeHandler) completeHandler(true, {});
}

// Reports the result to the handler, or an error to the log if there is none.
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

// Each value as this game has changed it since `before`, else as it is `there`, where another game may have changed it.
// Fields that this game does not know stay, too. They come first: if one is the former name of a known field, the known
// field is read later and wins.
static Json Merged(const Json& mine, const Json& before, const Json& there) {
  if (!mine.is_object() || !there.is_object()) return mine == before ? there : mine;
  Json all = Json::object();
  for (const auto& [name, value] : there.items())
    if (!mine.contains(name)) all[name] = value;
  for (const auto& [name, value] : mine.items())
    all[name] = there.contains(name) ? Merged(value, before.value(name, Json::object()), there[name]) : value;
  return all;
}

void FileSaveDataStorage::Save(CompleteHandler completeHandler) {
  if (!Data_) throw InvalidOperation("No data present to save.");
  if (completeHandler && !SkipOnlinePersistence_)
    completeHandler = [handler = std::move(completeHandler)](bool, const std::string& problem) {
      handler(false, problem);
    };
  IsKept_ = false;
  Try(
      [&] {
        const Json main = ReadStored(SaveDataPath());
        const Json there = main.empty() || IsDamaged(main) ? ReadStored(SparePath()) : main;
        const std::string all = WithSum(Merged(ParseMessage(ToJson(*Data_)), ParseMessage(Known_), there));
        if (all != main.dump()) WriteFile(SaveDataPath(), all);
        try {
          OverwriteFromJson(all, *Data_);
        } catch (const FormatError&) {  // Load has told of what cannot be read
        }
        Known_ = ToJson(*Data_);
        WriteFileOften(SparePath(), all);  // without a flush: the main file is safely on the disk
        IsKept_ = true;
      },
      completeHandler);
  // Screens save once more while the game ends, when no routine can start.
  if (!IsKept_ && !Retry_.Running() && ActiveAndEnabled()) StartRoutine(Retry_, SaveOnceThereIsRoom());
}

Routine FileSaveDataStorage::SaveOnceThereIsRoom() {
  while (!IsKept_) {
    co_await RealSeconds(5);
    if (!IsKept_) Save([](bool, const std::string&) {});  // the first attempt has logged the error
  }
}

void FileSaveDataStorage::OnApplicationQuit() {
  if (!IsKept_) Save();
}

void FileSaveDataStorage::DeleteSaveFile(CompleteHandler completeHandler) {
  Try(
      [&] {
        DeleteFile(SaveDataPath());
        IsKept_ = true;
        OnSaveFileDeleted();
      },
      completeHandler);
}

}  // namespace Vantor::SaveSystem
