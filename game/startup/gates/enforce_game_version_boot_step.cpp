/*
 * Compares the game's own version with the minimum named in a live flag, and holds the boot for
 * good if the game is older. The flag is a list of names and values, which also carries the store
 * links for the view that tells the player. A timeout, a missing entry or an unreadable version is
 * logged and lets the start go on. The links are handed to the view's static members before it is
 * loaded, because it reads them when it is created.
 */
#include "game/startup/gates/enforce_game_version_boot_step.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_build_version.h"
#include "game/platform/runtime_build_info.h"
#include "game/startup/gates/game_version_conflict.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

using UI::UI_GameVersionConflict;

namespace {
struct AppInfoDefinition {
  std::string Name, Value;
  static void Describe(TypeBuilder<AppInfoDefinition>& type) {
    type.Field("Name", &AppInfoDefinition::Name).Field("Value", &AppInfoDefinition::Value);
  }
};
using AppInfo = std::vector<AppInfoDefinition>;
}  // namespace

// The result points into `info`, so the list must outlive it. Case does not matter in names, and
// the first match counts.
static const std::string* FindValue(const AppInfo& info, std::string_view name) {
  const auto entry =
      std::ranges::find_if(info, [=](const AppInfoDefinition& one) { return EqualsIgnoringCase(one.Name, name); });
  if (entry != info.end()) return &entry->Value;
  LogError("EnforceGameVersionBootStep: App Info remote config is missing an entry with the name " + std::string(name));
  return nullptr;
}

// A part that is no number becomes -1 and is refused like a negative one: "1.x.3" gives 1, -1, 3
// and so an empty result. The size is checked first because the minimum of an empty list is
// undefined.
static std::vector<int> VersionFrom(std::string_view text, std::string_view whose) {
  std::vector<int> version;
  for (const std::string& part : Split(text, ".")) version.push_back(ParseNumber<int>(part).value_or(-1));
  if (version.size() >= 2 && version.size() <= 4 && std::ranges::min(version) >= 0) return version;
  LogError(Format("EnforceGameVersionBootStep : Failed to parse {0} game version {1} as a valid version number", whose,
                  text));
  return {};
}

bool IsOlderVersion(std::string_view version, std::string_view minimum) {
  const std::vector<int> least = VersionFrom(minimum, "min");
  if (least.empty()) return false;
  const std::vector<int> own = VersionFrom(RuntimeBuildInfo::ParseVersionNumber(version), "client");
  // Vectors compare number by number from the left, so 1.9.5 is older than 1.10.0, since 9 is less
  // than 10. An empty vector would count as older than any minimum, so an unreadable own version
  // is ruled out first.
  return !own.empty() && own < least;
}

static std::string OwnVersion() {
  if (!RuntimeBuildInfo::ApplicationVersion().empty()) return RuntimeBuildInfo::ApplicationVersion();
  const std::string other = RuntimeBuildVersion::Get();
  LogError("EnforceGameVersionBootStep : RunTimeBuildInfo version number is missing, using Application.version (" +
           other + ") instead.");
  return other;
}

void EnforceGameVersionBootStep::Describe(TypeBuilder<EnforceGameVersionBootStep>& type) {
  type.Field("SecondsBeforeTimeout", &EnforceGameVersionBootStep::SecondsBeforeTimeout_);
}

Routine EnforceGameVersionBootStep::Run() {
  const Task<std::optional<AppInfo>> fetch = FetchFlag<AppInfo>("RavAdod-AppInfo");
  // The limit covers only the wait. The fetch has already been started, and Result may be read
  // only once it is done.
  const double patience = Time::Now() + SecondsBeforeTimeout_;
  co_await Until([&] { return fetch.Done() || Time::Now() >= patience; });
  if (!fetch.Done()) {
    LogError(
        "EnforceGameVersionBootStep fetch of AppInfo from remote config timed out. Skipping check for compatible game "
        "version");
    co_return;
  }
  const std::optional<AppInfo> info = fetch.Result();
  if (!info) co_return LogError("EnforceGameVersionBootStep: App Info remote config could not be found");
  const std::string* const minimum = FindValue(*info, "MinGameVersion");
  if (!minimum) co_return;
  // A missing link does not end the check: the view can appear without its button.
  if (const std::string* const store = FindValue(*info, "AppleStoreLink")) UI_GameVersionConflict::IOSWebLink = *store;
  if (const std::string* const store = FindValue(*info, "AndroidStoreLink"))
    UI_GameVersionConflict::AndroidWebLink = *store;
  if (!IsOlderVersion(OwnVersion(), *minimum)) co_return;
  Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::GameVersionConflict);
  // The condition is never true, so this step never finishes. Returning here would let an outdated
  // game start.
  co_await Until([] { return false; });
}

}  // namespace Vantor
