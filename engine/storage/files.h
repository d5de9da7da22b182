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
  bool NoRoom;  // the disk or the user's share of it is full
};

enum class Readers { Everybody, OwnerOnly };

// The whole content; none when there is no such file.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Makes the system read a file into its cache that will be needed in a moment. Returns at once.
void PrefetchFile(const std::filesystem::path& file);

// Reads a text file in UTF-8 or UTF-16, as its byte-order mark says. Returns UTF-8 without the mark.
std::optional<std::string> ReadText(const std::filesystem::path& file);
std::string TextFrom(std::string content);  // the text that ReadText returns for a file with this content

// Atomic: even if the machine stops half-way, the file holds all of the new content or all of the old. Makes missing
// folders. Throws FileError.
void WriteFile(const std::filesystem::path& file, std::string_view content, Readers readers = Readers::Everybody);

// Like WriteFile, but never replaces a file: false when there is one. Of several games that write it at once, one
// succeeds.
bool WriteNewFile(const std::filesystem::path& file, std::string_view content, Readers readers = Readers::Everybody);

// Like WriteFile, for what may change with every frame, such as a slider's value. It does not wait for the disk: the
// content outlives the game, but reaches the disk some milliseconds later. A power cut before that may cost the file on
// some file systems, so store only what the player can set again.
void WriteFileOften(const std::filesystem::path& file, std::string_view content);

// For files that the game wrote itself. Hands the text to `read`; false when there is none. When `read` throws, the
// error is logged and the file renamed to "….unreadable", so that the game starts without it: false, too. A file that
// cannot be opened may be fine a moment later: it stays, and FileError is thrown.
bool ReadOrSetAside(const std::filesystem::path& file, const std::function<void(const std::string& text)>& read);

// For a file that stays in use although parts of it cannot be read: logs `why`, and copies the file to "….unreadable".
void CopyAside(const std::filesystem::path& file, const std::string& why);

// A second file with the same content: "settings.json" has "settings.spare.json".
std::filesystem::path SpareOf(const std::filesystem::path& file);

// Like ReadOrSetAside, but when the file is missing or `read` throws, `read` gets the text of the spare, which then
// replaces the file. A file without a spare gets one: use DeleteFile to delete both. `read` may be called three times,
// so it must keep nothing of a text for which it throws.
bool ReadFileOrSpare(const std::filesystem::path& file, const std::function<void(const std::string& text)>& read);

// To call after WriteFile for a file that ReadFileOrSpare reads. A refusal is only logged, since the file is written.
void KeepSpare(const std::filesystem::path& file, std::string_view content);

// Deletes the unfinished new versions of the file that ended processes have left.
void RemoveLeftovers(const std::filesystem::path& file);

// Deletes its spare, "….unreadable" copies and leftovers as well: nothing of its content stays.
void DeleteFile(const std::filesystem::path& file);

void MakeFolder(const std::filesystem::path& folder);

// Several games may use the same folder: one at a time can lock it. The lock ends with the process, however that ends.
class FolderLock {
 public:
  enum class IfTaken { Wait, GiveUp };
  explicit FolderLock(const std::filesystem::path& folder, IfTaken ifTaken = IfTaken::Wait);
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();
  bool IsHeld() const { return isHeld_; }

 private:
  int folder_;
  bool isHeld_;
};

// Throws FileError when the folder takes no new files, or has less than 1 MB of room, which a game fills in some hours.
void CheckRoom(const std::filesystem::path& folder);

// Reads an authored file by its path below the assets' folder, with slashes: "ui/kit/button.json". None when there is
// no such file, or when the path leads out of the folder.
std::optional<std::string> ReadAsset(std::string_view name);

}  // namespace engine
