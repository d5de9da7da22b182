#pragma once
#include <cstddef>

namespace engine {

// A folder's path as a template argument: RegisterFolder<"engine/physics">.
struct FolderName {
  template <std::size_t N>
  consteval FolderName(const char (&text)[N]) {
    for (std::size_t i = 0; i < N; ++i) Text[i] = text[i];
  }
  char Text[96] = {};
};

// Each folder defines this in its register_types.cpp: its table of contents.
template <FolderName>
void RegisterFolder();

// Calls them all, lowest layer first. The build writes it for each program.
void RegisterAllFolders();

}  // namespace engine
