#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Allows data to call this function by name. Called in register_types.cpp: data cannot call any other function.
void NameStaticFunction(std::string_view assemblyName, std::string_view className, std::string_view functionName,
                        void (*function)());
std::vector<void (*)()> StaticFunctionsOf(std::string_view assemblyName);  // all that were named
void (*FindStaticFunction(std::string_view className, std::string_view functionName))();  // null: no such function

// A reference in data to a function that NameStaticFunction has named.
class StaticFunctionSerializedReference {
 public:
  static void Describe(TypeBuilder<StaticFunctionSerializedReference>& type);

  using Action = void (*)();
  Action Function() const;  // null when there is no such function, which is logged as an error

 private:
  std::string AssemblyName_;  // the part of the program that has the function
  std::string StaticClassName_;  // name of the class with its namespace
  std::string FunctionName_;
};

// The effect of an invisible trigger on the track.
class TriggerFunctionAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TriggerFunctionAsset>& type);

  StaticFunctionSerializedReference Wrapper;  // called when the runner passes the trigger
};

}  // namespace Ostrel::Nembra::Utilities
