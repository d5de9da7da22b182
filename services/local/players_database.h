#pragma once
#include <sys/types.h>

#include <filesystem>
#include <memory>
#include <optional>
#include <random>

#include "services/local/database_file.h"
#include "services/local/procedures.h"

namespace services {

// The players' file of the service on this device, with a copy beside it. The copy replaces the file if that is damaged
// or older. Unusable files are kept as "….unreadable" until an account is deleted. A new player begins only if neither
// can be used. Belongs to one thread.
class PlayersDatabase {
 public:
  // `seed`: of the draws from chests and eggs.
  explicit PlayersDatabase(std::filesystem::path folder, std::uint64_t seed = std::random_device{}());

  Json Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);
  // Seconds by which the service's clock, which eggs and days depend on, is ahead of the device's. None if the file
  // cannot be read.
  std::optional<std::int64_t> AheadOfDevice();
  bool WantsCopy() const;
  void Copy();
  bool ServesDevelopers = false;  // allows the tools' procedures
  std::int64_t DeviceTime = 0;  // Unix seconds by the device's clock

 private:
  void Open();
  void OpenFile(const std::filesystem::path& file);
  void Close();
  void PutBack();
  void FollowFile();
  std::optional<std::int64_t> TimeOfCopy();
  void Repair();
  void DeleteDamagedFiles();
  void NoteTime(std::int64_t now);

  std::filesystem::path file_, copy_;
  Catalogue catalogue_;
  std::mt19937_64 seeds_;  // seeds the draws each time the file is opened
  std::unique_ptr<Database> database_;
  ino_t opened_ = 0;  // inode of the open file
  std::unique_ptr<Procedures> procedures_;
  bool changed_ = false;  // whether the file has changed since the last copy
  std::int64_t noted_ = 0;  // latest time written to the file
};

}  // namespace services
