#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/errors/errors.h"

namespace engine {

struct FileError : Error {  // the system refused; the text names the file and the reason
  explicit FileError(const std::string& text, bool noRoom = false) : Error(text), NoRoom(noRoom) {}
  bool NoRoom;  // on the disk, or not for this user
};

enum class Readers { Everybody, OwnerOnly };

// The whole content; none when there is no such file.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

// The system begins to read a file that will be needed in a moment; nobody waits for it.
void FetchFile(const std::filesystem::path& file);

// Text as any editor leaves it: a byte-order mark says whether it is UTF-8 or UTF-16. Gives UTF-8 without the mark.
std::optional<std::string> ReadText(const std::filesystem::path& file);
std::string TextFrom(std::string content);  // of such a file

// The file holds all of the new content or all of the old, even if the machine stops half-way. Makes missing folders.
void WriteFile(const std::filesystem::path& file, std::string_view content, Readers readers = Readers::Everybody);

// The same, but never in the place of another file: false when there is one. Of several games that write it at once,
// one succeeds.
bool WriteNewFile(const std::filesystem::path& file, std::string_view content, Readers readers = Readers::Everybody);

// Like WriteFile, for what may change with every frame, such as a setting under the player's finger: the new content is
// there at once and outlives the game, but nobody waits for the disk. It follows some milliseconds later; a power cut
// in them may cost the file on some file systems, so nothing that the player cannot set again belongs there.
void WriteFileOften(const std::filesystem::path& file, std::string_view content);

// For files that the game wrote itself: hands the text to `read`, and is false when there is nothing to read. A file on
// which `read` throws is logged and set aside under the name "….unreadable", so that the game starts without it. One
// that cannot be opened now may be fine a moment later: it stays, and the caller gets the FileError.
bool ReadOrSetAside(const std::filesystem::path& file, const std::function<void(const std::string& text)>& read);

// For one that stays in use although `why` tells of parts that cannot be read: logs it, and keeps a copy under that
// name.
void CopyAside(const std::filesystem::path& file, const std::string& why);

// Removes what processes that are gone had begun to write in place of the file.
void RemoveLeftovers(const std::filesystem::path& file);

// Also what was set aside of it, and what killed processes have left: nothing of its content stays.
void DeleteFile(const std::filesystem::path& file);

void MakeFolder(const std::filesystem::path& folder);

// FileError when the folder takes no new files, or has no room for as much as a game writes in some hours.
void CheckRoom(const std::filesystem::path& folder);

// Authored files by their path below the assets' folder, with slashes: "ui/kit/button.json". None when there is no such
// file; a name that leads out of the folder counts as one that is not there.
std::optional<std::string> ReadAsset(std::string_view name);

}  // namespace engine
