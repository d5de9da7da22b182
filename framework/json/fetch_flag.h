#pragma once
#include <optional>
#include <string>

#include "engine/log/log.h"
#include "engine/routines/task.h"
#include "engine/text/text.h"
#include "framework/json/service_util.h"
#include "services/live/satori_flag_fetcher.h"

namespace Ostrel::Nembra::Utilities {

// Fetches a live flag as a record. None when it is missing, null or cannot be read, which is logged as an error.
template <class T>
Task<std::optional<T>> FetchFlag(std::string flagName,
                                 T (*parse)(std::string_view text) = &ServiceUtil::ParseJsonMessage<T>,
                                 bool expectCached = true) {
  try {
    const std::optional<std::string> text = co_await SatoriFlagFetcher::GetFlag(flagName, expectCached);
    if (!text) throw NotFound("There is no such flag");
    if (Trim(*text) == "null") throw NotFound("The flag has no value");
    co_return parse(*text);
  } catch (const std::exception& error) {
    LogError(flagName + ": " + error.what());
  }
  co_return std::nullopt;
}

// Fetches a live flag that is a plain text. Empty when it is missing, which is logged as an error.
inline Task<std::string> FetchText(std::string flagName) {
  const auto text =
      co_await FetchFlag<std::string>(std::move(flagName), [](std::string_view flag) { return std::string(flag); });
  co_return text.value_or("");
}

}  // namespace Ostrel::Nembra::Utilities
