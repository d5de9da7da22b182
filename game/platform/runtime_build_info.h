#pragma once
#include <string>

#include "engine/data/text_asset.h"
#include "framework/platform/runtime_build_version.h"
#include "game/names.h"

namespace Vantor {

// Version and other facts of this build, from a file that is read once the first scene has loaded. Empty before that.
// If the file cannot be read, the version contains the reason.
class RuntimeBuildInfo {
 public:
  static const std::string& Changelist() { return Current().Changelist; }
  static bool IsDebug() { return Current().IsDebug; }
  static const std::string& BuildDate() { return Current().BuildDate; }
  static const std::string& ApplicationVersion() { return Current().ApplicationVersion; }

  // Returns the leading digits and dots: "2.0.1" of "2.0.1b".
  static std::string ParseVersionNumber(std::string_view version);

  static void Initialize();
  static void Forget();

 private:
  using BuildInfo = SerializedBuildInfoSplit;
  static BuildInfo& Current();
  static BuildInfo Read(const TextAsset* file);

  inline static constinit BuildInfo* buildInfo_ = nullptr;
};

}  // namespace Vantor
