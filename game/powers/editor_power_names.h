#pragma once
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Names of powers that an editor offers: the asset "EditorPowerNames".
class EditorPowerNames final : public DataAsset {
 public:
  static void Describe(TypeBuilder<EditorPowerNames>& type) { type.Field("Values", &EditorPowerNames::Values); }
  static std::vector<std::string> All() {
    const auto* const names = assets->Find<EditorPowerNames>("EditorPowerNames");
    return names ? names->Values : std::vector<std::string>();
  }
  std::vector<std::string> Values;
};

}  // namespace Ostrel::Nembra::RunnerMode
