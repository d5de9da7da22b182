#pragma once
#include <optional>
#include <string>

#include "engine/data/loading.h"
#include "engine/data/text_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The content of the build file.
struct SerializedBuildInfo {
  std::string V;
  std::string BT;  // the version that players see

  static void Describe(TypeBuilder<SerializedBuildInfo>& type) {
    type.Field("V", &SerializedBuildInfo::V).Field("BT", &SerializedBuildInfo::BT);
  }
};

// The facts of a build, each in its own field.
struct SerializedBuildInfoSplit {
  std::string Changelist, BuildDate, ApplicationVersion;
  bool IsDebug = false;

  static void Describe(TypeBuilder<SerializedBuildInfoSplit>& type) {
    type.Field("Changelist", &SerializedBuildInfoSplit::Changelist)
        .Field("IsDebug", &SerializedBuildInfoSplit::IsDebug)
        .Field("BuildDate", &SerializedBuildInfoSplit::BuildDate)
        .Field("ApplicationVersion", &SerializedBuildInfoSplit::ApplicationVersion);
  }
};

// The version of the running build, read at each start. If that fails, the text tells why.
class RuntimeBuildVersion {
 public:
  static std::string Get();  // waits until the file is loaded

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
