#include "game/powers/rows/fetch_powers.h"

#include "engine/log/log.h"
#include "framework/json/fetch_flag.h"

namespace Vantor::Powers {

using Rows = std::vector<PowerDataDeserialized>;

Rows FetchPowersUtility::Parse(std::string_view text) {
  return ServiceUtil::ParseRows(text, "powers", &PowerDataDeserialized::Name);
}

Task<std::optional<Rows>> FetchPowersUtility::Fetch() { return FetchFlag("RavAdod-Powers", &Parse, false); }
Task<std::optional<std::vector<std::string>>> FetchPowersUtility::FetchVariables() {
  return FetchFlag("RavAdod-PowerVariables", &ServiceUtil::ParseJsonMessage<std::vector<std::string>>, false);
}

Task<> FetchPowersUtility::LoadPowerStats() {
  const std::optional<Rows> rows = co_await Fetch();
  if (!rows) co_return;
  PowersTable* const table = PowersTable::Current();
  if (!table) co_return LogError("[LoadPowersStatsCoroutine] PowersTable.Current is null");
  PowerStatsImporter::Populate(*rows, *table);
}

}  // namespace Vantor::Powers
