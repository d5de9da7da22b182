#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// How assets are to be named.
class NamingValidationSteps final : public DataAsset {
 public:
  static void Describe(TypeBuilder<NamingValidationSteps>& type);
  void CheckContent(const Reader& reader) const;  // the patterns must be readable

  struct NamingValidationStep {
    static void Describe(TypeBuilder<NamingValidationStep>& type);
    std::string Name;
    std::string EligibilityRegex;  // the names that the step is about
    std::string ValidationRegex;  // what they must look like
    std::string ExpectedInputForm;  // the same for people
  };
  const std::vector<NamingValidationStep>& ValidationSteps() const { return Steps_; }

 private:
  std::vector<NamingValidationStep> Steps_;
};

}  // namespace Ostrel::Nembra::GameCore
