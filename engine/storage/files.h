#pragma once
#include <filesystem>
#include <optional>
#include <string>
namespace engine {
std::optional<std::string> ReadText(const std::filesystem::path& path);
}
