#pragma once
#include <optional>
#include <string>

#include "engine/data/loading.h"
#include "engine/data/text_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// What the build file says about this build.
struct SerializedBuildInfo {
  std::string V;
  std::string BT;  // the version that players see

  static void Describe(TypeBuilder<SerializedBuildInfo>& type) {
    type.Field("V", &SerializedBuildInfo::V).Field("BT", &SerializedBuildInfo::BT);
  }
};

// The version of the running build, loaded with every start. Where it cannot be read, the text says why.
class RuntimeBuildVersion {
 public:
  static std::string Get();  // waits for the file when it has to

  static void Initialize();
  static void Forget();

 private:
  static std::string ProcessVersionFileHandle(const Handle<TextAsset>& handle);
  static std::string ExtractVersionFromJson(const std::string& text);

  Handle<TextAsset> versionFileHandle_;
  std::optional<std::string> version_;
  inline static constinit RuntimeBuildVersion* current_ = nullptr;
};

}  // namespace Ostrel::Nembra::GameCore
