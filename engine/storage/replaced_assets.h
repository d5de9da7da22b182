#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// From now on ReadAsset gives `content` for this name, until the game ends.
void ReplaceAsset(const std::string& name, std::string content);
std::optional<std::string> FindReplacedAsset(std::string_view name);
std::vector<std::string> NamesOfReplacedAssets();  // sorted
void ForgetReplacedAssets();

}  // namespace engine
