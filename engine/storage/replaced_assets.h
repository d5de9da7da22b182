#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// From now on ReadAsset gives `content` for this name, until the game ends.
void ReplaceAsset(const std::string& name, std::string content);
std::optional<std::string> FindReplacedAsset(std::string_view name);
void ForgetReplacedAssets();

}  // namespace engine
