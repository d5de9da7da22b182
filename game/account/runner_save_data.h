#pragma once
#include <string>

#include "engine/data/json_text.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// What developers have switched, in the save file of this device. A game adds switches of its own.
struct DebugSaveData {
  bool NoLargeVariantsIsOn = false;  // hides large variants of the road's ground

  static void Describe(TypeBuilder<DebugSaveData>& type) {
    type.Field("_NoLargeVariantsIsOn", &DebugSaveData::NoLargeVariantsIsOn);
  }
};

// The base of a game's save file, for code that does not know the game. A service once the file is read.
class RunnerSaveData {
 public:
  static void Describe(TypeBuilder<RunnerSaveData>& type) {
    type.Field("_DebugSaveData", &RunnerSaveData::debugSaveData_);
  }
  virtual ~RunnerSaveData() = default;
  virtual RunnerMode::DebugSaveData& DebugSaveData() { return debugSaveData_; }
  void SetDebugSaveData(const RunnerMode::DebugSaveData& data) { DebugSaveData() = data; }
  virtual std::string SerializeJson() const { return ToJson(*this); }

 private:
  RunnerMode::DebugSaveData debugSaveData_;
};

}  // namespace Ostrel::Nembra::RunnerMode
