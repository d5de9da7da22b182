#pragma once
#include <sys/types.h>

#include <filesystem>
#include <memory>
#include <optional>
#include <random>

#include "services/local/database_file.h"
#include "services/local/procedures.h"

namespace services {

// The file that the service on this device keeps everything in. It must never be lost: a copy stands beside it, and
// takes its place when the file is damaged or older. What cannot be used is set aside as "….unreadable", and deleted
// only with an account; a new player begins only where neither can be used. Lives on a thread of its own.
class Store {
 public:
  explicit Store(std::filesystem::path folder, std::uint64_t luck = std::random_device{}());  // see Procedures

  Json Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);
  // So many seconds the service's time, on which eggs and days count, is ahead of the device's clock. None while the
  // file cannot be read.
  std::optional<std::int64_t> AheadOfDevice();
  bool WantsCopy() const;
  void Copy();
  bool ServesDevelopers = false;  // answers their tools, too
  std::int64_t DeviceTime = 0;  // what the device's clock says now

 private:
  void Open();
  void OpenFile(const std::filesystem::path& file);
  void Close();
  void PutBack();
  void FollowFile();
  std::optional<std::int64_t> TimeOfCopy();
  void Repair();
  void DeleteWhatWasSetAside();
  void NoteTime(std::int64_t now);

  std::filesystem::path file_, copy_;
  Catalogue catalogue_;
  std::mt19937_64 luck_;  // another one each time that the file is opened
  std::unique_ptr<Database> database_;
  ino_t opened_ = 0;  // its file
  std::unique_ptr<Procedures> procedures_;
  bool changed_ = false;  // since the last copy
  std::int64_t noted_ = 0;  // the time that the file knows
};

}  // namespace services
