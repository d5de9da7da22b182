#include "services/local/procedures.h"

#include <algorithm>
#include <array>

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

Json Procedures::Answer(const std::string& procedure, const Json& arguments, const std::string& token,
                        std::int64_t now) {
  belongings_.SetTime(now);
  try {
    if (OnlyReads(procedure)) return Read(procedure, arguments, token, now);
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

bool Procedures::OnlyReads(std::string_view procedure) {
  static constexpr std::array<std::string_view, 15> all = {
      "catalogue",    "placements",     "flags",   "liveEvents", "liveProperties",
      "lostAccount",  "platformPlayer", "account", "items",      "wallet",
      "achievements", "nest",           "store",   "stats",      "experiments"};
  return std::ranges::find(all, procedure) != all.end();
}

// Who has got a variant keeps it, on each device, as long as the shares stay.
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

Json Procedures::Read(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now) {
  if (procedure == "platformPlayer") {
    const std::string player = codes_.PlayerOf(TextOf(arguments, "secret"));
    return {{"player", player}, {"devices", codes_.DevicesOf(player)}};
  }
  if (procedure == "lostAccount")
    return {{"found", whom_ == For::ThisDevice && !accounts_.FindLost(TextOf(arguments, "secret")).empty()}};

  if (procedure == "flags" || procedure == "liveEvents" || procedure == "liveProperties" ||
      procedure == "experiments") {
    const std::string user = accounts_.WhoAsksLive(token, now);
    if (procedure == "experiments") return VariantsOf(catalogue_.Experiments(), user);
    if (procedure == "liveEvents") return achievements_.LiveEvents(user, now);
    Json flags = Json::object();
    if (procedure == "liveProperties") return flags;  // no flag depends on them here
    for (const Json& name : arguments.at("names"))
      if (const auto flag = catalogue_.Flags().find(name.get<std::string>()); flag != catalogue_.Flags().end())
        flags[flag.key()] = *flag;
    return flags;
  }

  const std::string user = accounts_.WhoAsks(token, now);
  if (procedure == "catalogue") return catalogue_.Cards();
  if (procedure == "placements") return catalogue_.Placements();
  if (procedure == "account") {
    Json account = accounts_.Describe(user);
    if (arguments.value("owned", false))
      account.update({{"wallet", belongings_.Wallet(user)}, {"all", belongings_.Items(user)}});
    return account;
  }
  if (procedure == "items") return belongings_.Items(user);
  if (procedure == "wallet") return {{"wallet", belongings_.Wallet(user)}};
  if (procedure == "achievements") return achievements_.All(user, now);
  if (procedure == "nest") return nest_.All(user, now);
  if (procedure == "store") return sales_.All(user, now);
  return belongings_.Stats(user);
}

// The platform's player id is known to others. Here it is found by what only the device knows.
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
    belongings_.TakeAll(user);
    achievements_.TakeAll(user);
    sales_.TakeAll(user);
    nest_.TakeAll(user);
  } else if (ServesDevelopers && procedure == "forgetProgress") {
    achievements_.Forget(user, TextOf(arguments, "category"));
  } else {
    throw BackendError(404, "The service knows no \"" + procedure + "\"");
  }
  return Json::object();
}

}  // namespace services
