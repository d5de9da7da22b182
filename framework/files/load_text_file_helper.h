#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Finds and reads log files without blocking the game. `debugOutput` is told of each step; it may be empty.
class LoadTextFileHelper {
 public:
  using Output = std::function<void(const std::string&)>;

  // The newest and the second newest file directly in the folder; none when there are too few.
  static std::optional<std::string> TryGetMostRecentFileInDirectory(const std::string& directoryPath,
                                                                    const Output& debugOutput = {});
  static std::optional<std::string> TryGetPrevRecentFileInDirectory(const std::string& directoryPath,
                                                                    const Output& debugOutput = {});

  // Reads on another thread; the text arrives some frames later. An error ends the routine without a call of
  // `completionCallback`.
  static Routine LoadAllTextAsyncCoroutine(std::string filePath, Output completionCallback, Output debugOutput = {});
};

}  // namespace Ostrel::Nembra::Utilities
