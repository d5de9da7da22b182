#pragma once
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct AssetDatabaseUtilities {
  static std::string PathWithTrailingDirectorySeparator(std::string path) {
    return path.ends_with('/') ? path : path + '/';
  }
};

}  // namespace Ostrel::Nembra::Utilities
