/*
 * Loads the build file once and keeps the version text in a single object behind current_.
 * Initialize starts the load, and its callback parses the file and fills version_. Get starts the
 * load if needed and waits for that callback. Failures become readable text instead of errors, so
 * callers get a string to show in either case.
 */
#include "framework/platform/runtime_build_version.h"

#include "engine/data/json_text.h"
#include "engine/log/log.h"

namespace Ostrel::Nembra::GameCore {

static constexpr const char* BuildInfoPath = "Assets/Game/BuildInfo/BuildInfo.json";

void RuntimeBuildVersion::Initialize() {
  if (current_) return;  // Get was called before the start hook
  Log("RuntimeBuildVersion: Initialize()");
  // Stored before the load starts, because the callback below reaches the object through current_.
  current_ = new RuntimeBuildVersion;
  current_->versionFileHandle_ = Load<TextAsset>(BuildInfoPath);
  current_->versionFileHandle_.WhenDone([](Handle<TextAsset> handle) {
    // The text is copied into version_ before the handle is released, so nothing depends on the
    // file afterwards.
    current_->version_ = ProcessVersionFileHandle(handle);
    handle.Release();
  });
}

// Sets the pointer to null, so the next Initialize or Get loads the file anew. Deleting null does
// nothing, which covers a reset before the first load.
void RuntimeBuildVersion::Forget() { delete std::exchange(current_, nullptr); }

std::string RuntimeBuildVersion::Get() {
  Initialize();
  // The dereference below relies on the callback having filled version_ by the time Wait returns.
  if (!current_->version_) current_->versionFileHandle_.Wait();
  return *current_->version_;
}

std::string RuntimeBuildVersion::ProcessVersionFileHandle(const Handle<TextAsset>& handle) {
  // A null result means that the load failed. The message returned for it is stored like a
  // version, so there is no new attempt until Forget.
  const TextAsset* file = handle.Result();
  if (!file) {
    LogWarning(
        "RuntimeBuildVersion: ProcessVersionFileHandle() _VersionFileHandle.Status == AsyncOperationStatus.Failed");
    return std::string("Unable to build info addressable at location ") + BuildInfoPath;
  }
  Log("RuntimeBuildVersion: ProcessVersionFileHandle() calling ExtractVersionFromJson");
  return ExtractVersionFromJson(file->Text());
}

std::string RuntimeBuildVersion::ExtractVersionFromJson(const std::string& text) {
  if (text.empty()) {
    LogError("RuntimeBuildVersion: ExtractVersionFromJson() string.IsNullOrEmpty(jsonDocument.text) == true");
    return "Unknown. ExtractVersionFromJson string.IsNullOrEmpty(jsonDocument.text) == true.";
  }
  try {
    Log("RuntimeBuildVersion: ExtractVersionFromJson() jsonDocument.text=" + text);
    // Only BT is returned; V is read but not used here.
    std::string version = FromJson<SerializedBuildInfo>(text).BT;
    Log("RuntimeBuildVersion: ExtractVersionFromJson() returning=" + version);
    return version;
  } catch (const Error& error) {
    LogError(std::string("RuntimeBuildVersion: ExtractVersionFromJson() exception: ") + error.what());
    return "Unknown. ExtractVersionFromJson failed on DeserializeObject.";
  }
}

}  // namespace Ostrel::Nembra::GameCore
