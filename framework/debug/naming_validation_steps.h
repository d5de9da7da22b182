#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Rules for the names of assets.
class NamingValidationSteps final : public DataAsset {
 public:
  static void Describe(TypeBuilder<NamingValidationSteps>& type);
  void CheckContent(const Reader& reader) const;  // checks that the patterns are valid

  struct NamingValidationStep {
    static void Describe(TypeBuilder<NamingValidationStep>& type);
    std::string Name;
    std::string EligibilityRegex;  // the names that the rule applies to
    std::string ValidationRegex;  // the pattern that these names must match
    std::string ExpectedInputForm;  // the pattern in words, for messages
  };
  const std::vector<NamingValidationStep>& ValidationSteps() const { return Steps_; }

 private:
  std::vector<NamingValidationStep> Steps_;
};

}  // namespace Ostrel::Nembra::GameCore
