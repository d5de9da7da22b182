/*
 * Describes the fields of the naming rules to the data system and reports patterns that std::regex
 * cannot compile.
 */
#include "framework/debug/naming_validation_steps.h"

#include <regex>

namespace Ostrel::Nembra::GameCore {

void NamingValidationSteps::NamingValidationStep::Describe(TypeBuilder<NamingValidationStep>& type) {
  type.Field("Name", &NamingValidationStep::Name)
      .Field("EligibilityRegex", &NamingValidationStep::EligibilityRegex)
      .Field("ValidationRegex", &NamingValidationStep::ValidationRegex)
      .Field("ExpectedInputForm", &NamingValidationStep::ExpectedInputForm);
}

void NamingValidationSteps::Describe(TypeBuilder<NamingValidationSteps>& type) {
  type.Field("Steps", &NamingValidationSteps::Steps_);
}

void NamingValidationSteps::CheckContent(const Reader& reader) const {
  for (const NamingValidationStep& step : Steps_) {
    // Each pattern has its own try block, so a fault in the first does not hide one in the second.
    for (const std::string& pattern : {step.EligibilityRegex, step.ValidationRegex}) {
      try {
        // Constructing the regex is the whole check: it throws regex_error for an invalid pattern.
        std::regex readable(pattern);
      } catch (const std::regex_error& error) {
        reader.Inside(step.Name).Complain(pattern + ": " + error.what());
      }
    }
  }
}

}  // namespace Ostrel::Nembra::GameCore
