#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/describe.h"
#include "engine/text/numbers.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// One cell, readable as anything.
struct CsvCell {
  std::string AsString;
  float AsFloat = 0;  // 0 for what is no number
  bool AsBool = false;  // a number other than 0, or "true"
  int AsInt() const { return ToInt32(AsFloat); }

  static CsvCell Read(std::string text);
};

// Comma-separated text. The first line names the columns, the first field of each line its row. An empty field takes
// the value that the row "_DEFAULT_" has in its column.
class CsvDataTable2 {
 public:
  explicit CsvDataTable2(std::string repositoryID) : repositoryID_(std::move(repositoryID)) {}

  // Adds to what is there and writes over it in place, so that whoever holds a cell sees the new value. With `inherit`,
  // an empty field without a default leaves the earlier value alone.
  void Load(std::string_view csvFile, bool inherit = false);

  const CsvCell* TryGetEntry(std::string_view column, std::string_view row) const;
  const CsvCell* GetEntry(std::string_view column, std::string_view row) const;  // logs that there is none
  const std::string& GetRepositoryID() const { return repositoryID_; }

 private:
  static std::vector<std::string> SplitByFieldSeparator(std::string_view line);

  std::string repositoryID_;
  std::unordered_map<std::string, CsvCell> cells_;  // by column and row
};

// All such tables, by their names.
class DataTable2System {
 public:
  void RegisterRepository(std::shared_ptr<CsvDataTable2> table);  // refuses a second one of a name
  const CsvDataTable2* GetRepository(std::string_view repositoryID) const;  // null, logged, when there is none

 private:
  std::vector<std::shared_ptr<CsvDataTable2>> tables_;
};
inline constinit DataTable2System* dataTable2System = nullptr;

// Names one cell, which is looked up on the first read and kept from then on. What is not there reads as nothing.
class CachedEntry {
 public:
  CachedEntry() = default;
  CachedEntry(std::string repositoryID, std::string columnID, std::string rowID)
      : RepositoryID_(std::move(repositoryID)), ColumnID_(std::move(columnID)), RowID_(std::move(rowID)) {}
  static void Describe(TypeBuilder<CachedEntry>& type);

  const CsvCell* GetEntry() const;  // null, logged, when there is none
  bool AsBool() const { return Cell().AsBool; }
  const std::string& AsString() const { return Cell().AsString; }
  float AsFloat() const { return Cell().AsFloat; }
  int AsInt() const { return Cell().AsInt(); }

 private:
  const CsvCell& Cell() const;

  std::string RepositoryID_;  // the table's name
  std::string ColumnID_;
  std::string RowID_;
  mutable const CsvCell* cell_ = nullptr;
};

// A number that an author types in or takes from the table "GameStats", column "Value".
class FloatStatRef {
 public:
  static void Describe(TypeBuilder<FloatStatRef>& type);
  float Value() const;

 private:
  bool UseStats_ = false;  // takes the number from the table
  std::string Key_;  // its row there
  float SerializedValue_ = 0;  // the number without the table, or when the table lacks it
  mutable std::optional<CachedEntry> entry_;
};

}  // namespace Ostrel::Nembra::GameCore
