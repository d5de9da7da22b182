#include "game/powers/rows/fetch_powers.h"

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/json/fetch_flag.h"

namespace Vantor::Powers {

using Rows = std::vector<PowerDataDeserialized>;

Rows FetchPowersUtility::Parse(std::string_view text) {
  Rows rows;
  const auto read = [](void* to, const DataNode& message, const Reader&) {
    const DataNode powers = message.Member("powers");
    for (std::size_t i = 0; i < powers.Size(); ++i) {
      std::vector<std::string> complaints;
      Reader reader(complaints, Format("Row {0} of the powers", i));
      reader.OfMessage = true;
      PowerDataDeserialized row;
      try {
        engine::Value<PowerDataDeserialized>::Read(row, powers.At(i), reader);
      } catch (const std::exception& error) {
        reader.Complain(error.what());
      }
      if (complaints.empty()) {
        static_cast<Rows*>(to)->push_back(std::move(row));
      } else {
        LogError(Format("Power '{0}' is left out. {1}", row.Name, complaints.front()));
      }
    }
  };
  ParseJson(text, read, &rows);
  return rows;
}

Task<std::optional<Rows>> FetchPowersUtility::Fetch() { return FetchFlag("RavAdod-Powers", &Parse, false); }
Task<std::optional<std::vector<std::string>>> FetchPowersUtility::FetchVariables() {
  return FetchFlag("RavAdod-PowerVariables", &ServiceUtil::ParseJsonMessage<std::vector<std::string>>, false);
}

Task<> FetchPowersUtility::LoadPowerStats() {
  const std::optional<Rows> rows = co_await Fetch();
  if (!rows || rows->empty()) throw NotFound("There are no powers: the flag RavAdod-Powers is missing or empty.");
  if (PowersTable* const table = PowersTable::Current()) PowerStatsImporter::Populate(*rows, *table);
}

}  // namespace Vantor::Powers
