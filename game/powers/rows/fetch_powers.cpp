#include "game/powers/rows/fetch_powers.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/json/fetch_flag.h"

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

Task<std::optional<PowersResponse>> FetchPowersUtility::Fetch() { return FetchFlag("RavAdod-Powers", &Parse, false); }
Task<std::optional<std::vector<std::string>>> FetchPowersUtility::FetchVariables() {
  return FetchFlag("RavAdod-PowerVariables", &ServiceUtil::ParseJsonMessage<std::vector<std::string>>, false);
}

Task<> FetchPowersUtility::LoadPowerStats() {
  const std::optional<PowersResponse> response = co_await Fetch();
  PowersTable* const table = PowersTable::Current();
  if (response && table) PowerStatsImporter::Populate(response->powers, *table);
}

}  // namespace Vantor::Powers
