/*
 * Turns comma-separated text into cells that can be read as text, number or flag, and finds them
 * by column and row. Load splits the text, fills gaps from the row of defaults and stores each
 * cell under one joined key. A cached reference searches the registered tables until it finds its
 * cell, then keeps a pointer to it. Later loads overwrite cells in place, which such pointers rely
 * on.
 */
#include "framework/values/csv_data_table.h"

#include <algorithm>
#include <map>
#include <unordered_set>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::GameCore {
namespace {

constexpr std::string_view DefaultRow = "_DEFAULT_";
// {0} is 1 for the row of defaults and 2 for the others.
constexpr std::string_view NoNumber =
    "[SpreadsheetVariableRepository](SpreadsheetVariableRepository) float.TryParse ({0}) Can't parse rowIndex={1} "
    "columnIndex={2} thisCellValue={3}";

// The newline keeps column "ab", row "c" apart from column "a", row "bc". Load splits at newlines,
// so names from a file hold none and the column can be cut out again.
std::string KeyOf(std::string_view column, std::string_view row) { return Format("{0}\n{1}", column, row); }

// Reads numbers as people write them in spreadsheets: " 1,500.5 ", "(20)" for -20, "5-".
std::optional<float> ReadNumber(std::string_view text) {
  // All commas go, wherever they stand: "1,5" reads as 15.
  std::string number = Replace(Trim(text), ",", "");
  if (number.size() > 2 && number.front() == '(' && number.back() == ')')
    number = "-" + number.substr(1, number.size() - 2);
  // Moves a trailing sign to the front: "5-" becomes "-5". A lone sign stays as it is.
  if (number.size() > 1 && (number.back() == '-' || number.back() == '+')) {
    std::rotate(number.begin(), number.end() - 1, number.end());
  }
  return ParseNumber<float>(number);
}

}  // namespace

void InMemoryEntry::Read(std::string text) {
  text_ = std::move(text);
  const std::optional<float> number = ReadNumber(text_);
  number_ = number.value_or(0.f);
  // A number decides the flag by itself, so "0.5" is true and "0" false. Other text is true only
  // as "true", in any letter case.
  flag_ = number ? *number != 0 : EqualsIgnoringCase(text_, "true");
}

const Handle<Object>& InMemoryEntry::AsAddressable() const {
  if (!asset_.Valid()) asset_ = engine::Load<Object>(text_);
  return asset_;
}

// A line gives at least one field, even if an empty one, so Load may call front() on each. A comma
// at the end adds an empty last field.
std::vector<std::string> CsvDataTable2::SplitByFieldSeparator(std::string_view line) {
  std::vector<std::string> fields;
  for (;;) {
    line = TrimStart(line);
    std::size_t end = std::string_view::npos;  // end of the field: the place of its comma
    std::string_view field;
    if (line.starts_with('"')) {
      std::size_t close = line.find('"', 1);
      // A doubled quote does not close the field: in "a""b" the search goes on from index 2 to 5.
      while (close != std::string_view::npos && line.substr(close + 1).starts_with('"'))
        close = line.find('"', close + 2);
      // The "x" stands for an unclosed quote. As with text between closing quote and comma, the
      // field then ends at the next comma and keeps its quotes.
      const std::string_view after = close == std::string_view::npos ? "x" : TrimStart(line.substr(close + 1));
      if (after.empty() || after.front() == ',') {
        field = line.substr(1, close - 1);
        end = after.empty() ? std::string_view::npos : after.data() - line.data();
      }
    }
    if (field.data() == nullptr) {
      end = line.find(',');
      field = line.substr(0, end);
    }
    fields.push_back(Replace(field, "\r", ""));
    if (end == std::string_view::npos) return fields;
    line.remove_prefix(end + 1);
  }
}

void CsvDataTable2::Load(std::string_view csvFile, bool inherit, bool doDeepLog) {
  std::vector<std::vector<std::string>> lines;
  for (const std::string& line : Split(csvFile, "\n")) lines.push_back(SplitByFieldSeparator(line));
  Log(Format("[SpreadsheetVariableRepository]Loaded {0} rows for csv file {1}", lines.size(), repositoryID_));
  const std::vector<std::string>& columns = lines.front();
  // Searched before the loop, so the defaults may stand below the rows that use them.
  const auto defaults =
      std::ranges::find(lines, DefaultRow, [](const auto& fields) { return std::string_view(fields.front()); });

  for (const std::vector<std::string>& fields : lines) {
    const std::string& row = fields.front();
    if (row.empty()) continue;
    for (std::size_t i = 1; i < columns.size(); ++i) {
      if (columns[i].empty()) continue;
      const bool isLeftOut = i >= fields.size();  // a shorter line
      std::string text = isLeftOut ? "" : fields[i];
      if (doDeepLog && !text.empty() && !ReadNumber(text))
        Log(Format(NoNumber, row == DefaultRow ? 1 : 2, &fields - lines.data(), i, text));
      // A default that is itself empty counts as well, so the cell is overwritten even with
      // `inherit`.
      if (text.empty() && defaults != lines.end() && i < defaults->size()) {
        text = (*defaults)[i];
      } else if (text.empty()) {
        if (inherit || isLeftOut) continue;  // the column stays unchanged
        // After this message the cell is still stored, with empty text, 0 and false.
        LogError(Format("[DataTable2] Can't parse and no default value: {0}, row {1}, column {2}", repositoryID_, row,
                        columns[i]));
      }
      // Assigning a fresh entry also drops the asset handle, so AsAddressable loads by the new
      // text. The map keeps its elements at their addresses when it grows, so cached pointers
      // hold.
      InMemoryEntry& cell = cells_[KeyOf(columns[i], row)] = InMemoryEntry(row, columns[i]);
      cell.Read(std::move(text));
    }
  }
  LogSize();
}

void CsvDataTable2::LogSize() const {
  std::map<std::string_view, int> rowCounts;  // by column
  for (const auto& [key, cell] : cells_) ++rowCounts[std::string_view(key).substr(0, key.find('\n'))];
  std::string result = Format(
      "[SpreadsheetVariableRepository]LoadSpreadsheetVariablesFromStreamingAssets result: Dictionary<int, "
      "Dictionary<int, ModV1.Source.SpreadsheetVariableData>> row Count={0}. ",
      rowCounts.size());
  int k = 0;
  for (const auto& [column, count] : rowCounts) result += Format("{0}. columns in this row count={1}. ", k++, count);
  Log(result);
}

const InMemoryEntry* CsvDataTable2::TryGetEntry(std::string_view column, std::string_view row) const {
  const auto found = cells_.find(KeyOf(column, row));
  return found == cells_.end() ? nullptr : &found->second;
}

const InMemoryEntry* CsvDataTable2::GetEntry(std::string_view column, std::string_view row) const {
  const InMemoryEntry* found = TryGetEntry(column, row);
  if (!found) LogError(Format("[DataTable2]Failed to find entry with row={0} and column={1}", row, column));
  return found;
}

int CsvDataTable2::ColumnCount() const {
  std::unordered_set<std::string_view> columns;
  for (const auto& [key, cell] : cells_) columns.insert(std::string_view(key).substr(0, key.find('\n')));
  return static_cast<int>(columns.size());
}

void DataTable2System::RegisterRepository(std::shared_ptr<IDataTable2> table) {
  const std::string& id = table->GetRepositoryID();
  if (std::ranges::any_of(tables_, [&](const auto& known) { return known->GetRepositoryID() == id; })) {
    throw InvalidArgument("repository already contains an entry with path " + id);
  }
  tables_.push_back(std::move(table));
}

const IDataTable2* DataTable2System::GetRepository(std::string_view repositoryID) const {
  for (const auto& table : tables_) {
    if (table->GetRepositoryID() == repositoryID) return table.get();
  }
  LogError(Format("[DataTable2]GetRepository failed to find {0}", repositoryID));
  return nullptr;
}

Task<> DataTable2System::FindFromAddressables(std::string assetPath, std::function<void(const std::string&)> callback) {
  const Handle<TextAsset> asset = HandleFromAddressables(std::move(assetPath));
  co_await asset.Finished();
  callback(asset.Result()->Text());
}

std::string DataTable2System::FindFromStreamingAssets(const std::string& fileName) {
  const std::optional<std::string> text = engine::ReadAsset(fileName);
  if (!text) LogError("[DataTable2]FindFromStreamingAssets failed to find file with fileName " + fileName);
  if (text && text->empty()) LogError("[DataTable2]FindFromStreamingAssets read empty file with fileName " + fileName);
  return text.value_or("");
}

void CachedEntry::Describe(TypeBuilder<CachedEntry>& type) {
  type.Field("RepositoryID", &CachedEntry::RepositoryID_)
      .Field("ColumnID", &CachedEntry::ColumnID_)
      .Field("RowID", &CachedEntry::RowID_);
}

const IDT2Value* CachedEntry::GetEntry() const {
  if (cell_) return cell_;
  const IDataTable2* table = dataTable2System->GetRepository(RepositoryID_);
  // Only a found cell is remembered. After a miss the next read searches and logs again, so a
  // table registered later is still found.
  return cell_ = table ? table->GetEntry(ColumnID_, RowID_) : nullptr;
}

const IDT2Value& CachedEntry::Cell() const {
  // Static, because AsString returns a reference that must outlive the call.
  static const InMemoryEntry nothing;
  const IDT2Value* cell = GetEntry();
  return cell ? *cell : nothing;
}

// Initialize copies this id into its entry, so it has to run after the data is read.
void CachedRow::Describe(TypeBuilder<CachedRow>& type) { type.Field("RowID", &CachedRow::RowID_); }

void FloatStatRef::Describe(TypeBuilder<FloatStatRef>& type) {
  type.Field("UseStats", &FloatStatRef::UseStats_)
      .Field("Key", &FloatStatRef::Key_)
      .Field("SerializedValue", &FloatStatRef::SerializedValue_);
}

float FloatStatRef::Value() const {
  if (!UseStats_) return SerializedValue_;
  if (!entry_) entry_.emplace("GameStats", "Value", Key_);
  const IDT2Value* cell = entry_->GetEntry();
  // Asks for the cell rather than AsFloat, which would give 0 for a missing row. A cell whose text
  // is no number still gives 0.
  return cell ? cell->AsFloat() : SerializedValue_;
}

}  // namespace Ostrel::Nembra::GameCore
