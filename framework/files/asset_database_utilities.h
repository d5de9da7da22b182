#pragma once
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct AssetDatabaseUtilities {
  static std::string PathWithTrailingDirectorySeparator(std::string path) {
    return path.ends_with('/') ? path : path + '/';
  }
  template <class T>
  static T* FindAndLoadMainAssetAtPath(const std::string& /*defaultPath*/, const std::string& /*fileName*/) {
    return nullptr;  // only an editor could search its assets
  }
};

}  // namespace Ostrel::Nembra::Utilities
