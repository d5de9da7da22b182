#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/describe.h"
#include "engine/data/loading.h"
#include "engine/data/text_asset.h"
#include "engine/text/numbers.h"
#include "framework/events/prioritized_event.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A value that can be read as any type.
class IDT2Value {
 public:
  virtual ~IDT2Value() = default;
  virtual bool AsBool() const = 0;  // true for "true" and for numbers other than 0
  virtual const std::string& AsString() const = 0;
  virtual float AsFloat() const = 0;  // 0 if the text is no number
  virtual int AsInt() const { return ToInt32(AsFloat()); }
};

class InMemoryEntry : public IDT2Value {
 public:
  InMemoryEntry() = default;
  InMemoryEntry(std::string row, std::string column) : Row(std::move(row)), Column(std::move(column)) {}
  void Read(std::string text);  // sets all values
  bool AsBool() const override { return flag_; }
  const std::string& AsString() const override { return text_; }
  float AsFloat() const override { return number_; }
  void SetAsBool(bool flag) { flag_ = flag; }  // each of these leaves the other values alone
  void SetAsString(std::string text) { text_ = std::move(text); }
  void SetAsFloat(float number) { number_ = number; }
  const Handle<Object>& AsAddressable() const;  // the asset whose address is the text; loaded at the first call

  std::string Row, Column;  // the names of its row and column

 private:
  std::string text_;
  float number_ = 0;
  bool flag_ = false;
  mutable Handle<Object> asset_;  // see AsAddressable
};

// Values by the names of their column and row.
class IDataTable2 {
 public:
  virtual ~IDataTable2() = default;
  virtual const std::string& GetRepositoryID() const = 0;  // the table's name
  // Null when there is none, which is logged as an error.
  virtual const IDT2Value* GetEntry(std::string_view column, std::string_view row) const = 0;
  virtual const IDT2Value* TryGetEntry(std::string_view column, std::string_view row) const = 0;
};

// A table from comma-separated text. The first line has the names of the columns, the first field of each line that of
// the row. An empty field gets the value of the row "_DEFAULT_" in its column.
class CsvDataTable2 final : public IDataTable2 {
 public:
  explicit CsvDataTable2(std::string repositoryID) : repositoryID_(std::move(repositoryID)) {}

  // Adds cells and overwrites existing ones in place, so that pointers to cells stay valid. With `inherit`, an empty
  // field without a default keeps the former value. With `doDeepLog`, texts that are no numbers are logged.
  void Load(std::string_view csvFile, bool inherit = false, bool doDeepLog = false);

  const InMemoryEntry* TryGetEntry(std::string_view column, std::string_view row) const override;
  const InMemoryEntry* GetEntry(std::string_view column, std::string_view row) const override;
  const std::string& GetRepositoryID() const override { return repositoryID_; }
  int ColumnCount() const;  // without the column of the rows' names
  // The fields of a line. A field in quotes may contain commas. Doubled quotes in it are not reduced to one.
  static std::vector<std::string> SplitByFieldSeparator(std::string_view line);

 private:
  void LogSize() const;

  std::string repositoryID_;
  std::unordered_map<std::string, InMemoryEntry> cells_;  // the cells by their column and row
};

// All tables that implement IDataTable2, by their names.
class DataTable2System {
 public:
  void RegisterRepository(std::shared_ptr<IDataTable2> table);  // throws InvalidArgument when the name exists
  // Null when there is none, which is logged as an error.
  const IDataTable2* GetRepository(std::string_view repositoryID) const;

  // For the text of a table: a TextAsset by its address, or a file below assets/ by its path. A missing or empty file
  // is logged as an error, and a failed load fails the task without a call of `callback`.
  static Task<> FindFromAddressables(std::string assetPath, std::function<void(const std::string&)> callback);
  static Handle<TextAsset> HandleFromAddressables(std::string assetPath) {
    return Load<TextAsset>(std::move(assetPath));
  }
  static std::string FindFromStreamingAssets(const std::string& fileName);

 private:
  std::vector<std::shared_ptr<IDataTable2>> tables_;
};
inline constinit DataTable2System* dataTable2System = nullptr;

// Refers to one cell, which is searched at the first read. A missing cell gives 0, false or an empty text.
class CachedEntry final : public IDT2Value {
 public:
  CachedEntry() = default;
  CachedEntry(std::string repositoryID, std::string columnID, std::string rowID)
      : RepositoryID_(std::move(repositoryID)), ColumnID_(std::move(columnID)), RowID_(std::move(rowID)) {}
  static void Describe(TypeBuilder<CachedEntry>& type);

  const IDT2Value* GetEntry() const;  // null when there is none, which is logged as an error
  bool AsBool() const override { return Cell().AsBool(); }
  const std::string& AsString() const override { return Cell().AsString(); }
  float AsFloat() const override { return Cell().AsFloat(); }
  int AsInt() const override { return Cell().AsInt(); }

 private:
  const IDT2Value& Cell() const;

  std::string RepositoryID_;  // the table's name
  std::string ColumnID_;
  std::string RowID_;
  mutable const IDT2Value* cell_ = nullptr;
};

// Refers to a cell whose row is chosen in data, and whose table and column in code.
class CachedRow final : public IDT2Value {
 public:
  CachedRow() = default;
  explicit CachedRow(std::string rowID) : RowID_(std::move(rowID)) {}
  static void Describe(TypeBuilder<CachedRow>& type);
  void Initialize(std::string repositoryID, std::string columnID) {  // before the first read
    entry_ = CachedEntry(std::move(repositoryID), std::move(columnID), RowID_);
  }

  const CachedEntry& Entry() const { return entry_; }
  const IDT2Value* GetEntry() const { return entry_.GetEntry(); }
  bool AsBool() const override { return entry_.AsBool(); }
  const std::string& AsString() const override { return entry_.AsString(); }
  float AsFloat() const override { return entry_.AsFloat(); }
  int AsInt() const override { return entry_.AsInt(); }

 private:
  std::string RowID_;
  CachedEntry entry_;
};

// The value of a cell on its way through the listeners of a DT2ValueEvent, each of which may change it.
struct DT2ValueEventArgs : PooledPrioritizedEventArgs {
  virtual void OnTakeFromPool(const IDT2Value& dataSource) = 0;
};
struct DT2ValueEventArgsBool final : DT2ValueEventArgs {
  void OnTakeFromPool(const IDT2Value& dataSource) override { BoolValue = dataSource.AsBool(); }
  bool BoolValue = false;
};
struct DT2ValueEventArgsFloat final : DT2ValueEventArgs {
  void OnTakeFromPool(const IDT2Value& dataSource) override { FloatValue = dataSource.AsFloat(); }
  float FloatValue = 0;
};
struct DT2ValueEventArgsString final : DT2ValueEventArgs {
  void OnTakeFromPool(const IDT2Value& dataSource) override { StringValue = dataSource.AsString(); }
  std::string StringValue;
};

// A value that powers and the like may change whenever it is asked for:
//   const auto speed = event.GetPooledItem();
//   event.Invoke(this, *speed);
//   Run(speed->FloatValue);
template <class T>
class DT2ValueEvent {
 public:
  using Callback = typename PrioritizedEvent<T>::Callback;

  using Source = std::shared_ptr<const IDT2Value>;

  explicit DT2ValueEvent(Source dataSource) : dataSource_(std::move(dataSource)) {}
  void Initialize(Source dataSource) { dataSource_ = std::move(dataSource); }

  PooledPrioritizedEvent<T>& GetPrioritizedEvent() { return event_; }
  typename PooledPrioritizedEvent<T>::Item GetPooledItem() {  // carries the cell's present value
    auto item = event_.GetPooledItem();
    item->OnTakeFromPool(*dataSource_);
    return item;
  }
  void AddNotNullCheckedListener(float precedence, Callback callback) {
    event_.AddNotNullCheckedListener(precedence, std::move(callback));
  }
  void AddNullCheckedListener(float precedence, Ref<Object> memberCallbackInstance, Callback eventHandler) {
    event_.AddNullCheckedListener(precedence, memberCallbackInstance, std::move(eventHandler));
  }
  void Invoke(const void* sender, T& argument) { event_.Invoke(sender, argument); }

 private:
  Source dataSource_;
  PooledPrioritizedEvent<T> event_;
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
