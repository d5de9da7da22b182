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

// A cell, which can be read as any type.
struct CsvCell {
  std::string AsString;
  float AsFloat = 0;  // 0 if the text is no number
  bool AsBool = false;  // true for "true" and for numbers other than 0
  int AsInt() const { return ToInt32(AsFloat); }

  static CsvCell Read(std::string text);
};

// A table from comma-separated text. The first line has the names of the columns, the first field of each line that of
// the row. An empty field gets the value of the row "_DEFAULT_" in its column.
class CsvDataTable2 {
 public:
  explicit CsvDataTable2(std::string repositoryID) : repositoryID_(std::move(repositoryID)) {}

  // Adds cells and overwrites existing ones in place, so that pointers to cells stay valid. With `inherit`, an empty
  // field without a default keeps the former value.
  void Load(std::string_view csvFile, bool inherit = false);

  const CsvCell* TryGetEntry(std::string_view column, std::string_view row) const;
  // Null when there is none, which is logged as an error.
  const CsvCell* GetEntry(std::string_view column, std::string_view row) const;
  const std::string& GetRepositoryID() const { return repositoryID_; }

 private:
  static std::vector<std::string> SplitByFieldSeparator(std::string_view line);

  std::string repositoryID_;
  std::unordered_map<std::string, CsvCell> cells_;  // the cells by their column and row
};

// All comma-separated tables, by their names.
class DataTable2System {
 public:
  void RegisterRepository(std::shared_ptr<CsvDataTable2> table);  // throws InvalidArgument when the name exists
  // Null when there is none, which is logged as an error.
  const CsvDataTable2* GetRepository(std::string_view repositoryID) const;

 private:
  std::vector<std::shared_ptr<CsvDataTable2>> tables_;
};
inline constinit DataTable2System* dataTable2System = nullptr;

// Refers to one cell, which is searched at the first read. A missing cell gives 0, false or an empty text.
class CachedEntry {
 public:
  CachedEntry() = default;
  CachedEntry(std::string repositoryID, std::string columnID, std::string rowID)
      : RepositoryID_(std::move(repositoryID)), ColumnID_(std::move(columnID)), RowID_(std::move(rowID)) {}
  static void Describe(TypeBuilder<CachedEntry>& type);

  const CsvCell* GetEntry() const;  // null when there is none, which is logged as an error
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

// A number that is either written in the data, or taken from the column "Value" of the table "GameStats".
class FloatStatRef {
 public:
  static void Describe(TypeBuilder<FloatStatRef>& type);
  float Value() const;

 private:
  bool UseStats_ = false;  // true: takes the number from the table
  std::string Key_;  // row of the number in the table
  float SerializedValue_ = 0;  // the number, unless the table is used and has such a row
  mutable std::optional<CachedEntry> entry_;
};

}  // namespace Ostrel::Nembra::GameCore
