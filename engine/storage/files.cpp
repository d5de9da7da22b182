#include "engine/storage/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <system_error>
#include <thread>
#include <utility>

#include "engine/log/log.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/unicode.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

[[noreturn]] void Fail(const char* what, const fs::path& file, int reason) {
  throw FileError(std::string(what) + " " + file.string() + ": " + std::generic_category().message(reason),
                  reason == ENOSPC || reason == EDQUOT || reason == EFBIG);
}

class OpenFile {
 public:
  OpenFile() : number_(-1) {}
  OpenFile(const fs::path& file, int flags, mode_t mode = 0) : number_(::open(file.c_str(), flags | O_CLOEXEC, mode)) {}
  OpenFile(OpenFile&& other) : number_(std::exchange(other.number_, -1)) {}
  ~OpenFile() {
    if (number_ >= 0) ::close(number_);
  }
  explicit operator bool() const { return number_ >= 0; }
  int Number() const { return number_; }

 private:
  int number_;
};

bool WriteAll(const OpenFile& file, std::string_view content) {
  while (!content.empty()) {
    const ssize_t written = ::write(file.Number(), content.data(), content.size());
    if (written < 0 && errno != EINTR) return false;
    if (written > 0) content.remove_prefix(written);
  }
  return true;
}

bool Flush(const OpenFile& file) { return ::fsync(file.Number()) == 0; }

constexpr std::string_view Unfinished = ".new";
fs::path Aside(const fs::path& file) { return file.string() + ".unreadable"; }

// The process that writes an unfinished file holds a lock on it. Without a lock the file is a leftover of one that
// ended.
bool Lock(const OpenFile& file, int more = 0) { return ::flock(file.Number(), LOCK_EX | more) == 0; }

bool StandsAt(const OpenFile& file, const fs::path& path) {
  struct stat own = {}, there = {};
  return ::fstat(file.Number(), &own) == 0 && ::stat(path.c_str(), &there) == 0 && own.st_ino == there.st_ino;
}

// Several threads and games may write to the same file at once, so each writes a new file with a name of its own first.
OpenFile BeginBeside(const fs::path& file, mode_t mode, fs::path& name) {
  for (int number = 1;; ++number) {
    name = file.string() + "." + std::to_string(number) + std::string(Unfinished);
    OpenFile open(name, O_WRONLY | O_CREAT | O_EXCL, mode);
    if (!open && errno != EEXIST) Fail("Cannot write", file, errno);
    // If another file stands at `name`, a process has taken this one for a leftover and deleted it: try the next name.
    if (open && (!Lock(open) || StandsAt(open, name))) return open;
  }
}

using Rename = int (*)(const char* from, const char* to);

int RenameUnlessTaken(const char* from, const char* to) {
  const int result = ::renameat2(AT_FDCWD, from, AT_FDCWD, to, RENAME_NOREPLACE);
  if (result == 0 || errno != EINVAL) return result;
  // This file system does not know RENAME_NOREPLACE: looks for the target first, and then renames.
  if (::access(to, F_OK) != 0) return ::rename(from, to);
  errno = EEXIST;
  return -1;
}

// Returns the new file, which has taken the place of the old one; none when `rename` refuses to replace that.
OpenFile Replace(const fs::path& file, std::string_view content, Readers readers, bool flushFirst,
                 Rename rename = &::rename) {
  MakeFolder(file.parent_path());
  fs::path fresh;
  OpenFile open = BeginBeside(file, readers == Readers::OwnerOnly ? 0600 : 0644, fresh);
  if (!WriteAll(open, content) || (flushFirst && !Flush(open)) || rename(fresh.c_str(), file.c_str()) != 0) {
    const int reason = errno;
    ::unlink(fresh.c_str());
    if (reason == EEXIST) return OpenFile();
    Fail("Cannot write", file, reason);
  }
  return open;
}

}  // namespace

void PrefetchFile(const fs::path& file) {
  if (const OpenFile open(file, O_RDONLY); open) ::posix_fadvise(open.Number(), 0, 0, POSIX_FADV_WILLNEED);
}

std::optional<std::string> ReadFile(const fs::path& file) {
  const OpenFile open(file, O_RDONLY);
  if (!open) {
    if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
    Fail("Cannot open", file, errno);
  }
  struct stat about = {};
  ::fstat(open.Number(), &about);
  // One byte more than the file has: read() then reports the end without making the buffer grow.
  std::string content(about.st_size + 1, '\0');
  std::size_t length = 0;
  while (true) {
    if (length == content.size()) content.resize(length + 4096);  // the file has grown, or its system reports no sizes
    const ssize_t read = ::read(open.Number(), content.data() + length, content.size() - length);
    if (read == 0) break;
    if (read < 0 && errno != EINTR) Fail("Cannot read", file, errno);
    if (read > 0) length += read;
  }
  content.resize(length);
  return content;
}

std::optional<std::string> ReadText(const fs::path& file) {
  std::optional<std::string> content = ReadFile(file);
  return content ? std::optional(TextFrom(std::move(*content))) : std::nullopt;
}

std::string TextFrom(std::string content) {
  const bool bigEnd = content.starts_with("\xFE\xFF");
  if (content.starts_with("\xEF\xBB\xBF")) content.erase(0, 3);
  if (!bigEnd && !content.starts_with("\xFF\xFE")) return content;
  std::u16string units;
  for (std::size_t i = 2; i + 1 < content.size(); i += 2) {
    const auto first = static_cast<unsigned char>(content[i]), second = static_cast<unsigned char>(content[i + 1]);
    units += static_cast<char16_t>(bigEnd ? first << 8 | second : second << 8 | first);
  }
  return ToUtf8(units);
}

void WriteFile(const fs::path& file, std::string_view content, Readers readers) {
  Replace(file, content, readers, true);
}

bool WriteNewFile(const fs::path& file, std::string_view content, Readers readers) {
  return static_cast<bool>(Replace(file, content, readers, true, &RenameUnlessTaken));
}

void WriteFileOften(const fs::path& file, std::string_view content) {
  OpenFile written = Replace(file, content, Readers::Everybody, false);
  try {
    std::thread([file = std::move(written)] { Flush(file); }).detach();
  } catch (const std::system_error&) {
    // No thread is available: the system writes the file to the disk by itself, within seconds.
  }
}

void RemoveLeftovers(const fs::path& file) {
  const std::string start = file.filename().string() + ".";
  std::error_code none;
  for (const auto& entry : fs::directory_iterator(file.has_parent_path() ? file.parent_path() : ".", none)) {
    const std::string name = entry.path().filename();
    if (!name.starts_with(start) || !name.ends_with(Unfinished)) continue;
    const OpenFile left(entry.path(), O_RDONLY);
    if (left && Lock(left, LOCK_NB) && StandsAt(left, entry.path())) fs::remove(entry.path(), none);
  }
}

bool ReadOrSetAside(const fs::path& file, const std::function<void(const std::string& text)>& read) {
  RemoveLeftovers(file);
  const std::optional<std::string> text = ReadText(file);
  if (!text) return false;
  try {
    read(*text);
    return true;
  } catch (const std::exception& error) {
    LogError("Cannot use " + file.string() + ", it is kept as " + Aside(file).filename().string() + ": " +
             error.what());
    std::error_code ignored;  // the next write replaces the file anyway
    fs::rename(file, Aside(file), ignored);
    return false;
  }
}

void CopyAside(const fs::path& file, const std::string& why) {
  LogError("Cannot use all of " + file.string() + ", a copy is kept as " + Aside(file).filename().string() + ": " +
           why);
  std::error_code ignored;  // the game goes on without it
  fs::copy_file(file, Aside(file), fs::copy_options::overwrite_existing, ignored);
}

fs::path SpareOf(const fs::path& file) {
  return file.parent_path() / (file.stem().string() + ".spare" + file.extension().string());
}

// Writes only what differs. A refusal is logged: another file has the same content.
static void Keep(const fs::path& file, std::string_view content) {
  try {
    if (ReadText(file) != content) WriteFileOften(file, content);
  } catch (const FileError& error) {
    LogError(error.what());
  }
}
void KeepSpare(const fs::path& file, std::string_view content) { Keep(SpareOf(file), content); }

bool ReadFileOrSpare(const fs::path& file, const std::function<void(const std::string& text)>& read) {
  for (const fs::path& each : {file, SpareOf(file)}) RemoveLeftovers(each);
  std::optional<std::string> text = ReadText(file);
  const auto readSpare = [&] {
    return ReadOrSetAside(SpareOf(file), [&](const std::string& spare) {
      read(spare);
      text = spare;
    });
  };
  if (!text) {
    if (!readSpare()) return false;
    LogWarning(file.string() + " is missing, its spare is used.");
    Keep(file, *text);
    return true;
  }
  try {
    read(*text);
  } catch (const std::exception& error) {
    if (!readSpare()) return ReadOrSetAside(file, read);
    CopyAside(file, error.what());
    Keep(file, *text);
  }
  KeepSpare(file, *text);
  return true;
}

void DeleteFile(const fs::path& file) {
  const fs::path spare = SpareOf(file);
  for (const fs::path& each : {file, spare}) RemoveLeftovers(each);
  for (const fs::path& each : {spare, Aside(spare), file, Aside(file)}) {
    std::error_code error;
    fs::remove(each, error);
    if (error) Fail("Cannot delete", each, error.value());
  }
}

void MakeFolder(const fs::path& folder) {
  if (folder.empty()) return;  // a bare file name such as "players.db" has no folder
  std::error_code error;
  fs::create_directories(folder, error);
  if (error) Fail("Cannot make the folder", folder, error.value());
}

FolderLock::FolderLock(const fs::path& folder, IfTaken ifTaken)
    : folder_(::open(folder.c_str(), O_RDONLY | O_CLOEXEC)),
      isHeld_(::flock(folder_, LOCK_EX | (ifTaken == IfTaken::GiveUp ? LOCK_NB : 0)) == 0) {}
FolderLock::~FolderLock() { ::close(folder_); }

void CheckRoom(const fs::path& folder) {
  constexpr off_t Enough = 1 << 20;
  MakeFolder(folder);
  RemoveLeftovers(folder / "room");
  fs::path name;
  const OpenFile probe = BeginBeside(folder / "room", 0600, name);
  const int refusal = ::posix_fallocate(probe.Number(), 0, Enough);
  ::unlink(name.c_str());
  if (refusal != 0) Fail("Cannot write in", folder, refusal);
}

std::optional<std::string> ReadAsset(std::string_view name) {
  if (auto replaced = FindReplacedAsset(name)) return replaced;
  const fs::path path = name;
  if (name.empty() || path.is_absolute() || std::ranges::find(path, "..") != path.end()) return std::nullopt;
  return ReadFile(AssetsFolder() / path);
}

}  // namespace engine
