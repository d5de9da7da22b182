#pragma once
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

enum class SearchOption { TopDirectoryOnly, AllDirectories };

// Files and folders by paths with either kind of slash. Errors of the system are thrown, unless a comment says
// otherwise.
namespace FileSystem {

bool FileExists(std::string_view filePath);
bool DirectoryExists(std::string_view path);

std::string ReadAllTextFromFile(std::string_view filePath);
std::vector<std::byte> ReadAllBytesFromFile(std::string_view filePath);
void WriteAllTextToFile(std::string_view filePath, std::string_view text);  // makes missing folders
void WriteAllBytesToFile(std::string_view filePath, const std::vector<std::byte>& data);

void CreateDirectoryForFile(std::string_view filePath);
void CreateDirectory(std::string_view directoryPath);
// These two replace an existing file and make missing folders.
void CopyFile(std::string_view source, std::string_view destination);
void MoveFile(std::string_view source, std::string_view destination);
void CopyDirectory(std::string_view source, std::string_view destination);  // only the files directly in it
void CopyDirectoryRecursive(std::string_view source, std::string_view destination);

// Sorted alphabetically. In a pattern, * stands for any text and ? for any character.
std::vector<std::string> GetFilePaths(std::string_view startingDirectory);
std::vector<std::string> GetFilePaths(std::string_view startingDirectory, const std::string& searchPattern,
                                      SearchOption searchOptions = SearchOption::TopDirectoryOnly);
std::vector<std::string> GetSubdirectoryNames(std::string_view path);
std::vector<std::string> GetSubdirectoryPaths(std::string_view path);

void DeleteFile(std::string_view filePath);  // an error is only logged
void DeleteDirectory(std::string_view directoryPath, bool forceIfReadOnly = false);
void ForceDeleteReadOnlyDirectory(const std::filesystem::path& directoryPath);
void DeleteAllContentsInDirectory(std::string_view directoryPath, bool forceIfReadOnly = false);

void SetFileAttributes(std::string_view filePath, std::filesystem::perms attributes);
void SetAttributesOnAllFilesInDirectory(std::string_view directoryPath, std::filesystem::perms attributes);
void MakeFileWritable(std::string_view filePath);

bool CheckFreeSpace(std::uint64_t desiredSize);  // whether the data folder's disk has so many bytes left

}  // namespace FileSystem

}  // namespace Ostrel::Nembra::Utilities
