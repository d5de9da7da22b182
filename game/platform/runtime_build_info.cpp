/*
 * Loads the build info as a text asset and parses it from JSON into one record, which Current
 * creates on first use. Getters that run before the load is done therefore see a default record.
 * Read turns a failed load, an empty text or a parse error into a record whose version holds a
 * message, so the getters need no error path.
 */
#include "game/platform/runtime_build_info.h"

#include "engine/data/json_text.h"
#include "engine/data/loading.h"
#include "engine/log/log.h"

namespace Vantor {

static constexpr const char* BuildInfoPath = "Assets/Build/BuildInfo.json";

RuntimeBuildInfo::BuildInfo& RuntimeBuildInfo::Current() {
  if (!buildInfo_) buildInfo_ = new BuildInfo;
  return *buildInfo_;
}

// The pointer is null afterwards, so the next call of Current starts with a fresh record.
void RuntimeBuildInfo::Forget() { delete std::exchange(buildInfo_, nullptr); }

void RuntimeBuildInfo::Initialize() {
  Log("RuntimeBuildInfo: Initialize()");
  Load<TextAsset>(BuildInfoPath).WhenDone([](Handle<TextAsset> handle) {
    // Read copies what it needs out of the asset, so the handle is released only after it.
    Current() = Read(handle.Result());
    handle.Release();
  });
}

RuntimeBuildInfo::BuildInfo RuntimeBuildInfo::Read(const TextAsset* file) {
  BuildInfo info;
  if (!file) {
    LogWarning("RuntimeBuildInfo: ProcessBuildInfoHandle() _BuildInfoFileHandle.Status == AsyncOperationStatus.Failed");
    info.ApplicationVersion = std::string("Unable to get build info addressable at location ") + BuildInfoPath;
    return info;
  }
  Log("RuntimeBuildInfo: ProcessBuildInfoHandle() calling ExtractVersionFromJson");
  if (file->Text().empty()) {
    LogError("RuntimeBuildInfo: ExtractVersionFromJson() string.IsNullOrEmpty(jsonDocument.text) == true");
    info.ApplicationVersion = "Unknown. ExtractVersionFromJson failed";
    return info;
  }
  try {
    Log("RuntimeBuildInfo: ExtractVersionFromJson() jsonDocument.text=" + file->Text());
    return FromJson<BuildInfo>(file->Text());
  } catch (const Error& error) {
    LogError(std::string("RuntimeBuildVersion: ExtractVersionFromJson() exception: ") + error.what());
    info.ApplicationVersion = "Unknown. ExtractVersionFromJson failed";
    return info;
  }
}

std::string RuntimeBuildInfo::ParseVersionNumber(std::string_view version) {
  // If there are only digits and dots, the search returns npos and substr keeps the whole text.
  // "b2" gives an empty string.
  return std::string(version.substr(0, version.find_first_not_of("0123456789.")));
}

}  // namespace Vantor
