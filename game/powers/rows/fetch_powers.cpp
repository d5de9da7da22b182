#include "game/powers/rows/fetch_powers.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/json/service_util.h"
#include "services/live/satori_flag_fetcher.h"

namespace Vantor::Powers {
namespace {

struct ForgivingRows {
  std::vector<PowerDataDeserialized> Rows;
};
struct Message {
  ForgivingRows powers;
  int version = -1;

  static void Describe(TypeBuilder<Message>& type) {
    type.Field("powers", &Message::powers).Field("version", &Message::version);
  }
};

}  // namespace
}  // namespace Vantor::Powers

template <>
struct engine::Value<Vantor::Powers::ForgivingRows> : PlainValue<Vantor::Powers::ForgivingRows> {
  static void Read(Vantor::Powers::ForgivingRows& to, const DataNode& data, const Reader&) {
    for (std::size_t i = 0; i < data.Size(); ++i) {
      std::vector<std::string> complaints;
      Reader reader(complaints, Format("Row {0} of the powers", i));
      reader.OfMessage = true;
      Vantor::Powers::PowerDataDeserialized row;
      try {
        Value<Vantor::Powers::PowerDataDeserialized>::Read(row, data.At(i), reader);
      } catch (const std::exception& error) {
        reader.Complain(error.what());
      }
      if (complaints.empty()) {
        to.Rows.push_back(std::move(row));
      } else {
        LogError(Format("Power '{0}' is left out. {1}", row.Name, complaints.front()));
      }
    }
  }
  static void Write(const Vantor::Powers::ForgivingRows&, DataWriter& data) { data.SetList(); }
};
template <>
struct engine::DataKind<Vantor::Powers::ForgivingRows> {
  static std::string Text() { return "list of powers"; }
};

namespace Vantor::Powers {

PowersResponse FetchPowersUtility::Parse(std::string_view text) {
  auto message = ServiceUtil::ParseJsonMessage<Message>(text);
  return {std::move(message.powers.Rows), message.version};
}

template <class T>
static Task<std::optional<T>> FetchSatoriFlag(std::string flagName, T (*parse)(std::string_view text)) {
  try {
    const std::optional<std::string> text = co_await services::SatoriFlagFetcher::GetFlag(flagName, false);
    if (!text) throw NotFound("There is no such flag");
    co_return parse(*text);
  } catch (const std::exception& error) {
    LogError(flagName + ": " + error.what());
  }
  co_return std::nullopt;
}

Task<std::optional<PowersResponse>> FetchPowersUtility::Fetch() { return FetchSatoriFlag("RavAdod-Powers", &Parse); }
Task<std::optional<std::vector<std::string>>> FetchPowersUtility::FetchVariables() {
  return FetchSatoriFlag("RavAdod-PowerVariables", &ServiceUtil::ParseJsonMessage<std::vector<std::string>>);
}

Task<> FetchPowersUtility::LoadPowerStats() {
  const std::optional<PowersResponse> response = co_await Fetch();
  PowersTable* const table = PowersTable::Current();
  if (response && table) PowerStatsImporter::Populate(response->powers, *table);
}

}  // namespace Vantor::Powers
