/*
 * Fetches live powers and puts them into the running game's table. LoadPowerStats waits for Fetch,
 * which runs the flag's text through ParseResponse, and passes the rows on to PowerStatsImporter.
 * The tables must be loaded by the time the data arrives, or no row is added.
 */
#include "game/powers/rows/fetch_powers.h"

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/json/fetch_flag.h"

namespace Vantor::Powers {

using Rows = std::vector<PowerDataDeserialized>;

Rows FetchPowersUtility::Parse(std::string_view text) {
  return ServiceUtil::ParseRows(text, "powers", &PowerDataDeserialized::Name);
}

static FetchPowersUtility::PowersResponse ParseResponse(std::string_view text) {
  FetchPowersUtility::PowersResponse response{FetchPowersUtility::Parse(text)};
  // ParseRows yields just the rows, so the text is parsed a second time for the version. The
  // target arrives as void* and must be an int.
  const auto readVersion = [](void* to, const engine::DataNode& table, const engine::Reader&) {
    const engine::DataNode version = table.Has("version") ? table.Member("version") : engine::DataNode();
    // A version that is no number leaves the -1 in place.
    if (version.IsNumber()) *static_cast<int*>(to) = ToInt32(version.Number());
  };
  engine::ParseJson(text, readVersion, &response.version);
  return response;
}

Task<std::optional<FetchPowersUtility::PowersResponse>> FetchPowersUtility::Fetch() {
  return FetchFlag("RavAdod-Powers", &ParseResponse, false);
}
Task<std::optional<std::vector<std::string>>> FetchPowersUtility::FetchVariables() {
  return FetchFlag("RavAdod-PowerVariables", &ServiceUtil::ParseJsonMessage<std::vector<std::string>>, false);
}

Task<> FetchPowersUtility::LoadPowerStats() {
  const std::optional<PowersResponse> response = co_await Fetch();
  if (!response) co_return;
  // Looked up after the wait, so tables that were loaded meanwhile count.
  PowersTable* const table = PowersTable::Current();
  if (!table) co_return LogError("[LoadPowersStatsCoroutine] PowersTable.Current is null");
  PowerStatsImporter::Populate(response->powers, *table);
}

}  // namespace Vantor::Powers
