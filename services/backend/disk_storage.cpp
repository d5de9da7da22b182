/*
 * Keeps the cached texts in one JSON object, loaded by the constructor and written back as a
 * whole. RunPeriodicalSave counts the time since the last Write and calls SaveToDisk once it
 * reaches SavePeriod.
 */
#include "services/backend/disk_storage.h"

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace services {

static constexpr float SavePeriod = 0.66f, PauseAfterRefusal = 5;  // seconds

CustomDiskStorage::CustomDiskStorage(const std::string& fileName)
    : filePath_(engine::DataFolder() / (fileName + ".json")) {
  try {
    engine::ReadOrSetAside(filePath_, [this](const std::string& text) {
      auto read = engine::ParseMessage(text);
      for (const auto& [key, value] : read.items()) value.get_ref<const std::string&>();  // throws unless all are texts
      // An array of texts such as ["a"] passes the loop, so this check rejects it before json_ is
      // replaced.
      if (!read.is_object()) throw engine::FormatError("not an object");
      json_ = std::move(read);
    });
  } catch (const engine::FileError& error) {  // the cache starts empty; the backend sends all of it again
    engine::LogError(error.what());
  }
}

nlohmann::ordered_json CustomDiskStorage::Parse(const std::string& text) { return engine::ParseMessage(text); }

bool CustomDiskStorage::Delete(const std::string& key) { return json_.erase(key) > 0; }

void CustomDiskStorage::RunPeriodicalSave(float deltaTime) {
  if (!isDirty_) return;
  elapsed_ += deltaTime;
  if (elapsed_ < SavePeriod) return;
  try {
    SaveToDisk();
  } catch (const engine::FileError& error) {
    engine::LogError(error.what());
    // Sets the count to 0.66 - 5 = -4.34, so the next try comes 5 seconds later unless a Write
    // resets it to 0.
    elapsed_ = SavePeriod - PauseAfterRefusal;
  }
}

void CustomDiskStorage::SaveToDisk() {
  engine::WriteFileOften(filePath_, json_.dump());
  // Not reached if the write throws, so the cache stays dirty and is tried again.
  isDirty_ = false;
  elapsed_ = 0;
}

}  // namespace services
