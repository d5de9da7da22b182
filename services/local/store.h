#pragma once
#include <filesystem>
#include <memory>
#include <optional>

#include "services/local/database_file.h"
#include "services/local/procedures.h"

namespace services {

// The file that the service on this device keeps everything in. It must never be lost: a copy stands beside it; when
// the file turns out to be damaged, it is set aside and the copy takes its place. Lives on a thread of its own.
class Store {
 public:
  explicit Store(std::filesystem::path folder);

  Json Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);
  // At which anything was done; 0 before that. None while the file cannot be read.
  std::optional<std::int64_t> LatestTime();
  bool WantsCopy() const;
  void Copy();
  bool ServesDevelopers = false;  // answers their tools, too

 private:
  void Open();
  void OpenFile();
  void Close();
  void Repair();
  void NoteTime(std::int64_t now);

  std::filesystem::path file_, copy_;
  Catalogue catalogue_;
  std::unique_ptr<Database> database_;
  std::unique_ptr<Procedures> procedures_;
  bool changed_ = false;  // since the last copy
  std::int64_t noted_ = 0;  // the time that the file knows
};

}  // namespace services
