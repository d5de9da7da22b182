/*
 * Wraps std::filesystem and the engine's file functions for callers that hold paths as text. Paths
 * are brought into the system's form by Formed before they reach the disk, and listings come back
 * sorted. Writing, copying and moving a file first create the folder of the destination. Most
 * failures are thrown; the existence checks answer false instead, and DeleteFile logs a warning.
 */
#include "framework/files/file_system.h"

#include <fnmatch.h>

#include <algorithm>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "framework/files/path_utilities.h"

namespace Ostrel::Nembra::Utilities::FileSystem {

namespace fs = std::filesystem;

namespace {

fs::path Formed(std::string_view path) { return PathUtilities::FormOSPath(path); }

template <class Entries, class Takes>
std::vector<std::string> Sorted(Entries entries, Takes takes) {
  std::vector<std::string> paths;
  for (const fs::directory_entry& entry : entries) {
    if (takes(entry)) paths.push_back(entry.path().string());
  }
  // The order in which a folder is iterated is unspecified, so sorting makes the result
  // repeatable.
  std::ranges::sort(paths);
  return paths;
}

// Turns an absent content into an exception. An empty file has a content and passes.
std::string Existing(std::optional<std::string> content, std::string_view filePath) {
  if (!content) throw FileError("There is no file " + std::string(filePath));
  return std::move(*content);
}

}  // namespace

bool FileExists(std::string_view filePath) {
  std::error_code ignored;  // a path that cannot be read counts as missing
  const fs::file_status status = fs::status(Formed(filePath), ignored);
  return fs::exists(status) && !fs::is_directory(status);
}
bool DirectoryExists(std::string_view path) {
  std::error_code ignored;
  return fs::is_directory(Formed(path), ignored);
}

std::string ReadAllTextFromFile(std::string_view filePath) { return Existing(ReadText(Formed(filePath)), filePath); }

std::vector<std::byte> ReadAllBytesFromFile(std::string_view filePath) {
  const std::string content = Existing(ReadFile(Formed(filePath)), filePath);
  const auto* start = reinterpret_cast<const std::byte*>(content.data());
  // The braces choose the constructor that copies a range, since the two pointers cannot be
  // elements of type std::byte.
  return {start, start + content.size()};
}

void WriteAllTextToFile(std::string_view filePath, std::string_view text) {
  CreateDirectoryForFile(filePath);
  WriteFile(Formed(filePath), text);
}

void WriteAllBytesToFile(std::string_view filePath, const std::vector<std::byte>& data) {
  // The view carries its length, so zero bytes in the data do not end it.
  WriteAllTextToFile(filePath, {reinterpret_cast<const char*>(data.data()), data.size()});
}

void CreateDirectoryForFile(std::string_view filePath) {
  // A path of nothing but blanks is rejected as well as an empty one: in both, no other character
  // is found.
  if (filePath.find_first_not_of(" \t\r\n") == filePath.npos) {
    throw InvalidArgument("Required parameter was empty", "filePath");
  }
  const fs::path folder = Formed(filePath).parent_path();
  // A path without a folder part has an empty parent, and then there is nothing to create.
  if (!folder.empty()) MakeFolder(folder);
}

void CreateDirectory(std::string_view directoryPath) { MakeFolder(Formed(directoryPath)); }

void CopyFile(std::string_view source, std::string_view destination) {
  CreateDirectoryForFile(destination);
  fs::copy_file(Formed(source), Formed(destination), fs::copy_options::overwrite_existing);
}

void MoveFile(std::string_view source, std::string_view destination) {
  CreateDirectoryForFile(destination);
  std::error_code otherDisk;
  // A rename cannot cross file systems. Any error leads to the copy below, and the source is
  // removed only after that copy has succeeded, because CopyFile throws when it fails.
  fs::rename(Formed(source), Formed(destination), otherDisk);
  if (!otherDisk) return;
  CopyFile(source, destination);  // throws whatever else is wrong, too
  fs::remove(Formed(source));
}

void CopyDirectory(std::string_view source, std::string_view destination) {
  CreateDirectory(destination);
  // The list is complete before the first copy, so files created by the loop are not picked up by
  // it.
  for (const std::string& file : GetFilePaths(source)) {
    CopyFile(file, (Formed(destination) / fs::path(file).filename()).string());
  }
}

void CopyDirectoryRecursive(std::string_view source, std::string_view destination) {
  // Read before the copy, since the destination may lie inside the source.
  const std::vector<std::string> names = GetSubdirectoryNames(source);
  // Creates the destination. When "a" is copied to a new folder "a/b", names was read too early to
  // contain "b", so the recursion does not enter its own copy.
  CopyDirectory(source, destination);
  for (const std::string& name : names) {
    CopyDirectoryRecursive((Formed(source) / name).string(), (Formed(destination) / name).string());
  }
}

std::vector<std::string> GetFilePaths(std::string_view startingDirectory) {
  return GetFilePaths(startingDirectory, "*");
}

std::vector<std::string> GetFilePaths(std::string_view startingDirectory, const std::string& searchPattern,
                                      SearchOption searchOptions) {
  const auto takes = [&](const fs::directory_entry& entry) {
    // Compares the name without its folder: "*.png" takes "x/a.png". With flags 0, "*" also
    // matches names that begin with a dot. A link to a folder counts as a folder and is left out.
    return !entry.is_directory() && ::fnmatch(searchPattern.c_str(), entry.path().filename().c_str(), 0) == 0;
  };
  if (searchOptions == SearchOption::TopDirectoryOnly)
    return Sorted(fs::directory_iterator(Formed(startingDirectory)), takes);
  // Goes into subfolders but, by default, does not follow links to folders.
  return Sorted(fs::recursive_directory_iterator(Formed(startingDirectory)), takes);
}

std::vector<std::string> GetSubdirectoryPaths(std::string_view path) {
  return Sorted(fs::directory_iterator(Formed(path)),
                [](const fs::directory_entry& entry) { return entry.is_directory(); });
}

std::vector<std::string> GetSubdirectoryNames(std::string_view path) {
  std::vector<std::string> names = GetSubdirectoryPaths(path);
  for (std::string& name : names) name = fs::path(name).filename().string();
  return names;
}

void DeleteFile(std::string_view filePath) {
  std::error_code error;
  fs::remove(Formed(filePath), error);
  // A file that is already missing is no error for fs::remove, so this reports only real failures.
  if (error) LogWarning("Cannot delete " + std::string(filePath) + ": " + error.message());
}

void DeleteDirectory(std::string_view directoryPath, bool forceIfReadOnly) {
  // The two ways differ for a missing folder: remove_all accepts it, while the forced way throws
  // when it tries to change the permissions.
  if (forceIfReadOnly) return ForceDeleteReadOnlyDirectory(Formed(directoryPath));
  fs::remove_all(Formed(directoryPath));
}

void ForceDeleteReadOnlyDirectory(const fs::path& directoryPath) {
  const auto makeWritable = [](const fs::path& path) {
    fs::permissions(path, fs::perms::owner_all, fs::perm_options::add);
  };
  makeWritable(directoryPath);  // the folder itself first, or its content cannot be listed
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(directoryPath)) {
    // Changing permissions follows a link and would alter its target, which may lie outside this
    // folder. A subfolder is made accessible here before the iterator steps into it.
    if (!entry.is_symlink()) makeWritable(entry.path());
  }
  fs::remove_all(directoryPath);
}

void DeleteAllContentsInDirectory(std::string_view directoryPath, bool forceIfReadOnly) {
  // Removes the folder itself, too, and makes a new one, so permissions set on the old folder are
  // lost.
  DeleteDirectory(directoryPath, forceIfReadOnly);
  CreateDirectory(directoryPath);
}

void SetFileAttributes(std::string_view filePath, fs::perms attributes) {
  // Replaces the whole set of permissions, unlike MakeFileWritable, which adds one and keeps the
  // rest.
  fs::permissions(Formed(filePath), attributes);
}

void SetAttributesOnAllFilesInDirectory(std::string_view directoryPath, fs::perms attributes) {
  for (const std::string& file : GetFilePaths(directoryPath)) SetFileAttributes(file, attributes);
}

void MakeFileWritable(std::string_view filePath) {
  fs::permissions(Formed(filePath), fs::perms::owner_write, fs::perm_options::add);
}

// Measures the disk that holds the data folder, and counts the space open to ordinary processes,
// which can be less than what is free.
bool CheckFreeSpace(std::uint64_t desiredSize) { return fs::space(DataFolder()).available >= desiredSize; }

}  // namespace Ostrel::Nembra::Utilities::FileSystem
