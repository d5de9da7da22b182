#include "services/local/procedures.h"

#include "engine/text/guid.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

Procedures::Procedures(Database& database, const Catalogue& catalogue, For whom, std::uint64_t luck)
    : database_(database),
      catalogue_(catalogue),
      whom_(whom),
      accounts_(database),
      codes_(database),
      belongings_(database, catalogue),
      rewards_(catalogue, luck),
      achievements_(database, rewards_, belongings_),
      sales_(database, rewards_, belongings_),
      nest_(database, catalogue, rewards_, belongings_) {}

static std::string TextOf(const Json& arguments, const char* name) { return arguments.at(name).get<std::string>(); }

// A player keeps the same variant on all devices, as long as the shares are unchanged.
static Json VariantsOf(const Json& experiments, const std::string& user) {
  Json variants = Json::object();
  for (const auto& [name, shares] : experiments.items()) {
    std::int64_t all = 0;
    for (const Json& share : shares) all += share.get<std::int64_t>();
    if (all <= 0) continue;
    std::int64_t place = std::stoll(Fingerprint(name + user).substr(0, 12), nullptr, 16) % all;
    for (const auto& [variant, share] : shares.items()) {
      if (place >= 0 && place < share.get<std::int64_t>()) variants[name] = variant;
      place -= share.get<std::int64_t>();
    }
  }
  return variants;
}

struct Procedures::Question {
  const Json& Arguments;
  std::string User;  // empty if the procedure needs no token
  std::int64_t Now;
};

// A procedure that changes nothing.
struct Procedures::Reader {
  enum class Token { None, Player, LivePlayer, OfAnyUse } Needs;
  Json (*Answer)(Procedures& all, const Question& asked);
};

const std::map<std::string_view, Procedures::Reader>& Procedures::Readers() {
  using enum Reader::Token;
  using All = Procedures&;
  using Asked = const Question&;
  static const std::map<std::string_view, Reader> readers = {
      {"platformPlayer",
       {None,
        [](All all, Asked asked) -> Json {
          const std::string player = all.codes_.PlayerOf(TextOf(asked.Arguments, "secret"));
          return {{"player", player}, {"devices", all.codes_.DevicesOf(player)}};
        }}},
      {"lostAccount",
       {None,
        [](All all, Asked asked) -> Json {
          const std::string secret = TextOf(asked.Arguments, "secret");
          return {{"found", all.whom_ == For::ThisDevice && !all.accounts_.FindLost(secret).empty()}};
        }}},

      {"whoAsks", {OfAnyUse, [](All, Asked asked) -> Json { return asked.User; }}},  // for limits that count by account

      {"experiments",
       {LivePlayer, [](All all, Asked asked) { return VariantsOf(all.catalogue_.Experiments(), asked.User); }}},
      {"liveEvents",
       {LivePlayer, [](All all, Asked asked) { return all.achievements_.LiveEvents(asked.User, asked.Now); }}},
      {"liveProperties",  // no flag depends on them here
       {LivePlayer, [](All, Asked) { return Json::object(); }}},
      {"flags",
       {LivePlayer,
        [](All all, Asked asked) {
          const Json& flags = all.catalogue_.Flags();
          Json named = Json::object();
          for (const Json& name : asked.Arguments.at("names"))
            if (const auto flag = flags.find(name.get<std::string>()); flag != flags.end()) named[flag.key()] = *flag;
          return named;
        }}},

      {"account",
       {Player,
        [](All all, Asked asked) {
          Json account = all.accounts_.Describe(asked.User);
          if (asked.Arguments.value("owned", false)) {
            account["wallet"] = all.belongings_.Wallet(asked.User);
            account["all"] = all.belongings_.Items(asked.User);
          }
          return account;
        }}},
      {"achievements", {Player, [](All all, Asked asked) { return all.achievements_.All(asked.User, asked.Now); }}},
      {"catalogue", {Player, [](All all, Asked) -> Json { return all.catalogue_.Cards(); }}},
      {"items", {Player, [](All all, Asked asked) { return all.belongings_.Items(asked.User); }}},
      {"nest", {Player, [](All all, Asked asked) { return all.nest_.All(asked.User, asked.Now); }}},
      {"placements", {Player, [](All all, Asked) { return all.catalogue_.Placements(); }}},
      {"stats", {Player, [](All all, Asked asked) { return all.belongings_.Stats(asked.User); }}},
      {"store", {Player, [](All all, Asked asked) { return all.sales_.All(asked.User, asked.Now); }}},
      {"wallet",
       {Player,
        [](All all, Asked asked) -> Json {
          return {{"wallet", all.belongings_.Wallet(asked.User)}};
        }}},
  };
  return readers;
}

bool Procedures::OnlyReads(std::string_view procedure) { return Readers().contains(procedure); }

Json Procedures::Read(const Reader& reader, const Json& arguments, const std::string& token, std::int64_t now) {
  Question asked{.Arguments = arguments, .User = {}, .Now = now};
  switch (reader.Needs) {
    case Reader::Token::None: break;
    case Reader::Token::Player: asked.User = accounts_.WhoAsks(token, now); break;
    case Reader::Token::LivePlayer: asked.User = accounts_.WhoAsksLive(token, now); break;
    case Reader::Token::OfAnyUse: asked.User = accounts_.WhoAsksAnything(token, now);
  }
  return reader.Answer(*this, asked);
}

Json Procedures::Answer(const std::string& procedure, const Json& arguments, const std::string& token,
                        std::int64_t now) {
  belongings_.SetTime(now);
  try {
    if (const auto reader = Readers().find(procedure); reader != Readers().end())
      return Read(reader->second, arguments, token, now);
    Transaction transaction(database_);
    Json answer = Write(procedure, arguments, token, now);
    transaction.Keep();
    return answer;
  } catch (const Json::exception& error) {
    throw BackendError(400, procedure + ": " + error.what());
  } catch (const engine::FormatError& error) {
    throw BackendError(400, procedure + ": " + error.what());
  }
}

// For a shared service: players may know each other's platform ids, so the device's secret is asked which player it
// belongs to.
std::string Procedures::ProofFrom(const Json& arguments) {
  const std::string identity = TextOf(arguments, "identity"), secret = TextOf(arguments, "secret");
  if (identity != "device" && identity != "google") throw BackendError(400, "Nobody signs in by \"" + identity + "\"");
  return identity == "google" && whom_ == For::Everybody ? codes_.PlayerOf(secret) : secret;
}

Json Procedures::Write(const std::string& procedure, const Json& arguments, const std::string& token,
                       std::int64_t now) {
  if (procedure == "signIn") {
    bool isNew = false;
    const std::string user = accounts_.SignIn(TextOf(arguments, "identity"), ProofFrom(arguments), now, isNew);
    if (isNew) belongings_.GiveStart(user);
    return accounts_.NewSession(user, now);
  }
  if (procedure == "renew") return accounts_.Renew(TextOf(arguments, "refresh"), now);
  if (procedure == "adoptLostAccount" && whom_ == For::ThisDevice) {
    const std::string secret = TextOf(arguments, "secret");
    if (const std::string user = accounts_.FindLost(secret); !user.empty()) accounts_.Link(user, "device", secret);
    return Json::object();
  }
  const std::string user = accounts_.WhoAsks(token, now);
  if (!database_.Hold(user)) throw BackendError(401, "The account is gone");
  return WriteFor(user, procedure, arguments, now);
}

Json Procedures::WriteFor(const std::string& user, const std::string& procedure, const Json& arguments,
                          std::int64_t now) {
  if (procedure == "change") return belongings_.Apply(user, arguments);
  if (procedure == "buy") return sales_.Buy(user, arguments, now);
  if (procedure == "updateAchievements") return achievements_.Update(user, arguments, now);
  if (procedure == "claimAchievements") return achievements_.Claim(user, arguments, now);
  if (procedure == "claimFormerAchievements") return achievements_.ClaimFormer(user, arguments, now);
  if (procedure == "updateStats") return belongings_.UpdateStats(user, arguments);
  if (procedure == "liveSignIn") {
    if (TextOf(arguments, "identity") != user)
      throw BackendError(403, "Live operations know each player by his own id alone");
    return accounts_.NewLiveSession(user, now);
  }
  if (Json answer = nest_.Do(procedure, user, arguments, now); !answer.is_null()) return answer;
  if (ServesDevelopers && sales_.DoForDevelopers(procedure, user, arguments)) return sales_.All(user, now);

  if (procedure == "showCode") {
    std::string player = accounts_.Describe(user).value("google", "");
    if (player.empty()) accounts_.Link(user, "google", player = engine::Guid::Random().ToString());
    return codes_.Show(player, TextOf(arguments, "secret"), now);
  }
  if (procedure == "enterCode") {
    codes_.Enter(TextOf(arguments, "code"), TextOf(arguments, "secret"), now);
  } else if (procedure == "giveCodeBack") {
    codes_.GiveBack(TextOf(arguments, "code"), TextOf(arguments, "secret"));
  } else if (procedure == "link") {
    accounts_.Link(user, TextOf(arguments, "identity"), ProofFrom(arguments));
  } else if (procedure == "unlink") {
    accounts_.Unlink(user, TextOf(arguments, "identity"), ProofFrom(arguments));
  } else if (procedure == "deleteAccount") {
    codes_.Forget(accounts_.Describe(user).value("google", ""));
    accounts_.Delete(user);
    belongings_.DeleteAll(user);
    achievements_.DeleteAll(user);
    sales_.DeleteAll(user);
    nest_.DeleteAll(user);
  } else if (ServesDevelopers && procedure == "forgetProgress") {
    achievements_.Forget(user, TextOf(arguments, "category"));
  } else {
    throw BackendError(404, "The service knows no \"" + procedure + "\"");
  }
  return Json::object();
}

}  // namespace services
