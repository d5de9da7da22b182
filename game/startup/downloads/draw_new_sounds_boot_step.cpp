#include "game/startup/downloads/draw_new_sounds_boot_step.h"

#include <future>
#include <optional>
#include <set>

#include "engine/audio/sound_clip.h"
#include "engine/log/log.h"
#include "engine/rendering/mesh_file.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/sound/sound_manager.h"

namespace Vantor {

namespace fs = std::filesystem;

// Half a copy, left by a full disk, would count as the drawn sound from the next start on. So it is written as a whole.
static void CopyOldSound(const std::string& address, const fs::path& to) try {
  if (const std::optional<std::string> old = ReadFile(BakedFolder() / (address + ".pcm"))) WriteFile(to, *old);
} catch (const FileError&) {  // the next start draws the sound again
}

// A song takes seconds, in which the loading screen goes on moving.
static Routine Draw(const SoundClip& clip, std::string address, fs::path to) {
  std::future<void> drawing = std::async(std::launch::async, [&clip, to] { clip.DrawInto(to); });
  co_await Until([&] { return drawing.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  try {
    drawing.get();
  } catch (const std::exception&) {
    LogException(std::current_exception(), "[Download] " + address + " keeps its old sound");
    CopyOldSound(address, to);
  }
}

Routine DrawNewSoundsBootStep::Run() {
  std::set<fs::path> used;
  for (const Ref<SoundClip>& clip : SoundManager::DownloadedClips()) {
    const fs::path file = *used.insert(clip->BakedFile()).first;
    if (!fs::exists(file)) co_await Draw(*clip, AddressOf(*clip), file);
  }
  std::error_code none;  // the folder is missing without such sounds
  for (const fs::directory_entry& old : fs::directory_iterator(DataFolder() / "sounds", none))
    if (!used.contains(old.path())) fs::remove(old.path(), none);
}

}  // namespace Vantor
