#pragma once
#include <algorithm>
#include <exception>
#include <functional>
#include <string>

#include "engine/data/loading.h"
#include "engine/log/log.h"
#include "engine/objects/component.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Runs the routines of loads. Belongs to the scene that was active at the first load, and is destroyed with it.
struct CoroutineLauncherComponent final : Component {};

// Loads one asset in the background, and tries again after a failure.
template <class T>
class AddressablesManager {
 public:
  using Success = std::function<void(T&)>;
  using Failure = std::function<void(std::exception_ptr)>;
  using Progress = std::function<void(float)>;  // 0 to 1

  // `tryCount`: further attempts after the first. `onError` is called for each failed one.
  static void GetAssetByKey(std::string key, Success onSuccess, Failure onError = {}, Progress checkDownloadStatus = {},
                            int tryCount = 0) {
    Launcher().StartRoutine(GetAssetByKeyRoutine(std::move(key), std::move(onSuccess), std::move(onError),
                                                 std::move(checkDownloadStatus), tryCount));
  }
  static Handle<T> GetAssetByKey(std::string key) { return Load<T>(std::move(key)); }

  // References in files are keys, too, mostly GUIDs.
  static void GetAssetByReference(std::string reference, Success onSuccess, Failure onError = {},
                                  Progress checkDownloadStatus = {}, int tryCount = 0) {
    GetAssetByKey(std::move(reference), std::move(onSuccess), std::move(onError), std::move(checkDownloadStatus),
                  tryCount);
  }
  static Handle<T> GetAssetByReference(std::string reference) { return GetAssetByKey(std::move(reference)); }

  static Routine GetAssetByKeyRoutine(std::string key, Success onSuccess, Failure onError, Progress checkDownloadStatus,
                                      int tryCount) {
    for (int attempt = 0; attempt <= tryCount; ++attempt) {
      const Handle<T> handle = Load<T>(key);
      for (float progress = 0; !handle.Done(); progress += 0.5f) {  // a load takes two frames
        if (checkDownloadStatus) checkDownloadStatus(std::min(progress, 1.f));
        Log(Format("Loading {0}", progress));
        co_await NextFrame();
      }
      if (T* asset = handle.Result()) {
        if (onSuccess) onSuccess(*asset);
        co_return;
      }
      if (onError) onError(handle.Error());
    }
  }

 private:
  static Component& Launcher() {
    if (!launcher_) launcher_ = &world->Create("Asset Loader").template Add<CoroutineLauncherComponent>();
    return *launcher_;
  }
  inline static Ref<CoroutineLauncherComponent> launcher_;
};

}  // namespace Ostrel::Nembra::Utilities
