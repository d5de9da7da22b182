/*
 * Picks a file of a folder by its age, and reads a text file on another thread. Both lookups share
 * one sorting function and differ only in the place they ask for: 0 is the newest file, 1 the one
 * before it. The loading routine starts the read, looks once a frame whether it has ended, and
 * then hands the text to its callback.
 */
#include "framework/files/load_text_file_helper.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <future>
#include <vector>

#include "engine/storage/files.h"
#include "engine/text/unicode.h"

namespace Ostrel::Nembra::Utilities {

namespace fs = std::filesystem;

namespace {

std::optional<std::string> FileByAge(std::size_t place, const std::string& folder,
                                     const LoadTextFileHelper::Output& debugOutput) {
  const auto tell = [&](const std::string& text) {
    if (debugOutput) debugOutput(text);
  };
  try {
    if (!fs::is_directory(folder)) {
      tell("[LoadFileTextHelper] Directory arg with value='" + folder + "' was not found");
      return {};
    }
    std::vector<fs::directory_entry> files;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
      if (entry.is_regular_file()) files.push_back(entry);
    }
    // Newest first. Equal times fall back to the path, so the result does not depend on the order
    // in which the system lists the folder. For files written at 10:00, 12:00 and 11:00, place 1
    // is the one of 11:00.
    std::ranges::sort(files, [](const auto& a, const auto& b) {
      const auto timeOfA = a.last_write_time(), timeOfB = b.last_write_time();
      return timeOfA != timeOfB ? timeOfA > timeOfB : a.path() < b.path();
    });
    if (place < files.size()) return files[place].path().string();
    tell("No file found; folder '" + folder + "' is empty.");
  } catch (const fs::filesystem_error& error) {
    tell(std::string("An IOException occured: ") + error.what());
  }
  return {};
}

}  // namespace

std::optional<std::string> LoadTextFileHelper::TryGetMostRecentFileInDirectory(const std::string& directoryPath,
                                                                               const Output& debugOutput) {
  return FileByAge(0, directoryPath, debugOutput);
}

std::optional<std::string> LoadTextFileHelper::TryGetPrevRecentFileInDirectory(const std::string& directoryPath,
                                                                               const Output& debugOutput) {
  return FileByAge(1, directoryPath, debugOutput);
}

Routine LoadTextFileHelper::LoadAllTextAsyncCoroutine(std::string filePath, Output completionCallback,
                                                      Output debugOutput) {
  if (debugOutput) debugOutput("[LoadFileTextHelper] Async load file text started");
  // The policy must be launch::async: a deferred read would never become ready, and the loop below
  // would not end.
  std::future<std::optional<std::string>> reading = std::async(std::launch::async, ReadText, filePath);
  do {
    co_await NextFrame();
  } while (reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
  // Also throws here, on the routine's side, whatever the reading thread has thrown.
  const std::optional<std::string> text = reading.get();
  if (!text) throw FileError("There is no file " + filePath);
  if (debugOutput) debugOutput("[LoadFileTextHelper] load finished, size : " + std::to_string(ToUtf16(*text).size()));
  completionCallback(*text);
}

}  // namespace Ostrel::Nembra::Utilities
