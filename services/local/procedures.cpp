#include "services/local/procedures.h"

#include "engine/text/guid.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

Procedures::Procedures(Database& database, const Catalogue& catalogue, For whom, std::uint64_t seed)
    : database_(database),
      catalogue_(catalogue),
      whom_(whom),
      accounts_(database),
      codes_(database),
      belongings_(database, catalogue),
      rewards_(catalogue, seed),
      achievements_(database, rewards_, belongings_),
      sales_(database, rewards_, belongings_),
      nest_(database, catalogue, rewards_, belongings_) {}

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

  std::string Text(const char* argument) const { return Arguments.at(argument).get<std::string>(); }
};

struct Procedures::Procedure {
  enum class Token { None, Player, LivePlayer } Needs;
  Json (*Answer)(Procedures& all, const Question& asked);
  enum class Offer { Always, OnThisDevice, ToDevelopers } Offered = Offer::Always;

  std::string UserFrom(const Caller& caller) const {
    switch (Needs) {
      case Token::None: return {};
      case Token::Player: return caller.UserFor("auth");
      case Token::LivePlayer: return caller.UserFor("live");
    }
    return {};
  }
};

const Procedures::Table& Procedures::Reads() {
  using enum Procedure::Token;
  using All = Procedures&;
  using Asked = const Question&;
  static const Table reads = {
      {"platformPlayer",
       {None,
        [](All all, Asked asked) -> Json {
          const std::string player = all.codes_.PlayerOf(asked.Text("secret"));
          return {{"player", player}, {"devices", all.codes_.DevicesOf(player)}};
        }}},
      {"lostAccount",
       {None,
        [](All all, Asked asked) -> Json {
          const std::string secret = asked.Text("secret");
          return {{"found", all.whom_ == For::ThisDevice && !all.accounts_.FindLost(secret).empty()}};
        }}},

      {"experiments",
       {LivePlayer, [](All all, Asked asked) { return VariantsOf(all.catalogue_.Experiments(), asked.User); }}},
      {"liveEvents",
       {LivePlayer, [](All all, Asked asked) { return all.achievements_.LiveEvents(asked.User, asked.Now); }}},
      {"liveProperties",  // always empty: no flag of this backend depends on them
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
      {"isBooked",  // whether a change or a purchase with that request id is booked
       {Player,
        [](All all, Asked asked) -> Json {
          return {{"booked", all.belongings_.Knows(asked.User, asked.Text("id"))}};
        }}},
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
  return reads;
}

template <auto Part, auto Method>
Json Procedures::Call(Procedures& all, const Question& asked) {
  return ((all.*Part).*Method)(asked.User, asked.Arguments, asked.Now);
}

const Procedures::Table& Procedures::Writes() {
  using enum Procedure::Token;
  using enum Procedure::Offer;
  using All = Procedures&;
  using Asked = const Question&;
  static const Table writes = {
      {"signIn",
       {None,
        [](All all, Asked asked) {
          bool isNew = false;
          const std::string proof = all.ProofFrom(asked.Arguments);
          const std::string user = all.accounts_.SignIn(asked.Text("identity"), proof, asked.Now, isNew);
          if (isNew) all.belongings_.GiveStart(user);
          return all.accounts_.NewSession(user, asked.Now);
        }}},
      {"renew", {None, [](All all, Asked asked) { return all.accounts_.Renew(asked.Text("refresh"), asked.Now); }}},
      {"adoptLostAccount",
       {None,
        [](All all, Asked asked) {
          const std::string secret = asked.Text("secret"), user = all.accounts_.FindLost(secret);
          if (!user.empty()) all.accounts_.Link(user, "device", secret);
          return Json::object();
        },
        OnThisDevice}},
      {"liveSignIn",
       {Player,
        [](All all, Asked asked) {
          if (asked.Text("identity") != asked.User)
            throw BackendError(403, "Live operations know each player by his own id alone");
          return all.accounts_.NewLiveSession(asked.User, asked.Now);
        }}},
      {"link",
       {Player,
        [](All all, Asked asked) {
          all.accounts_.Link(asked.User, asked.Text("identity"), all.ProofFrom(asked.Arguments));
          return Json::object();
        }}},
      {"unlink",
       {Player,
        [](All all, Asked asked) {
          all.accounts_.Unlink(asked.User, asked.Text("identity"), all.ProofFrom(asked.Arguments));
          return Json::object();
        }}},
      {"deleteAccount",
       {Player,
        [](All all, Asked asked) {
          all.codes_.Forget(all.accounts_.Describe(asked.User).value("google", ""));
          all.accounts_.Delete(asked.User);
          all.belongings_.DeleteAll(asked.User);
          all.achievements_.DeleteAll(asked.User);
          all.sales_.DeleteAll(asked.User);
          all.nest_.DeleteAll(asked.User);
          return Json::object();
        }}},

      {"showCode",
       {Player,
        [](All all, Asked asked) {
          std::string player = all.accounts_.Describe(asked.User).value("google", "");
          if (player.empty()) all.accounts_.Link(asked.User, "google", player = engine::Guid::Random().ToString());
          return all.codes_.Show(player, asked.Text("secret"), asked.Now);
        }}},
      {"enterCode",
       {Player,
        [](All all, Asked asked) {
          all.codes_.Enter(asked.Text("code"), asked.Text("secret"), asked.Now);
          return Json::object();
        }}},
      {"giveCodeBack",
       {Player,
        [](All all, Asked asked) {
          all.codes_.GiveBack(asked.Text("code"), asked.Text("secret"));
          return Json::object();
        }}},

      {"change", {Player, [](All all, Asked asked) { return all.belongings_.Apply(asked.User, asked.Arguments); }}},
      {"updateStats",
       {Player, [](All all, Asked asked) { return all.belongings_.UpdateStats(asked.User, asked.Arguments); }}},
      {"buy", {Player, Call<&Procedures::sales_, &Sales::Buy>}},

      {"updateAchievements", {Player, Call<&Procedures::achievements_, &Achievements::Update>}},
      {"claimAchievements", {Player, Call<&Procedures::achievements_, &Achievements::Claim>}},
      {"claimFormerAchievements", {Player, Call<&Procedures::achievements_, &Achievements::ClaimFormer>}},

      {"custom_rpc_id_unlockables_create", {Player, Call<&Procedures::nest_, &Nest::Lay>}},
      {"custom_rpc_id_unlockables_advance_percent", {Player, Call<&Procedures::nest_, &Nest::Advance>}},
      {"startUnlockable", {Player, Call<&Procedures::nest_, &Nest::Start>}},
      {"finishUnlockable", {Player, Call<&Procedures::nest_, &Nest::Finish>}},
      {"claimUnlockable", {Player, Call<&Procedures::nest_, &Nest::Claim>}},
      {"buyUnlockableSlot", {Player, Call<&Procedures::nest_, &Nest::BuySlot>}},

      {"endPause",
       {Player,
        [](All all, Asked asked) {
          all.sales_.EndPause(asked.User, asked.Text("of"));
          return all.sales_.All(asked.User, asked.Now);
        },
        ToDevelopers}},
      {"forgetPurchases",
       {Player,
        [](All all, Asked asked) {
          all.sales_.ForgetPurchases(asked.User);
          return all.sales_.All(asked.User, asked.Now);
        },
        ToDevelopers}},
      {"fillCounter",
       {Player,
        [](All all, Asked asked) {
          all.sales_.FillCounter(asked.User, asked.Text("name"));
          return all.sales_.All(asked.User, asked.Now);
        },
        ToDevelopers}},
      {"forgetProgress",
       {Player,
        [](All all, Asked asked) {
          all.achievements_.Forget(asked.User, asked.Text("category"));
          return Json::object();
        },
        ToDevelopers}},
  };
  return writes;
}

bool Procedures::OnlyReads(std::string_view procedure) { return Reads().contains(procedure); }

bool Procedures::Offers(const Procedure& procedure) const {
  switch (procedure.Offered) {
    case Procedure::Offer::Always: return true;
    case Procedure::Offer::OnThisDevice: return whom_ == For::ThisDevice;
    case Procedure::Offer::ToDevelopers: return ServesDevelopers;
  }
  return false;
}

// For a shared service: players may know each other's platform ids, so the device's secret is asked which player it
// belongs to.
std::string Procedures::ProofFrom(const Json& arguments) {
  const std::string identity = arguments.at("identity"), secret = arguments.at("secret");
  if (identity != "device" && identity != "google") throw BackendError(400, "Nobody signs in by \"" + identity + "\"");
  return identity == "google" && whom_ == For::Everybody ? codes_.PlayerOf(secret) : secret;
}

Json Procedures::Answer(const std::string& procedure, const Json& arguments, const Caller& caller, std::int64_t now) {
  belongings_.SetTime(now);
  try {
    if (const auto read = Reads().find(procedure); read != Reads().end())
      return read->second.Answer(*this, {arguments, read->second.UserFrom(caller), now});
    Transaction transaction(database_);
    Json answer = Write(procedure, arguments, caller, now);
    transaction.Keep();
    return answer;
  } catch (const Json::exception& error) {
    throw BackendError(400, procedure + ": " + error.what());
  } catch (const engine::FormatError& error) {
    throw BackendError(400, procedure + ": " + error.what());
  }
}

Json Procedures::Write(const std::string& name, const Json& arguments, const Caller& caller, std::int64_t now) {
  const auto found = Writes().find(name);
  if (found == Writes().end() || !Offers(found->second)) {
    caller.UserFor("auth");  // invalid tokens are refused first, as by all procedures that need one
    throw BackendError(404, "The service knows no \"" + name + "\"");
  }
  const std::string user = found->second.UserFrom(caller);
  if (!user.empty() && !database_.LockPlayer(user)) throw BackendError(401, "The account is gone");
  return found->second.Answer(*this, {arguments, user, now});
}

}  // namespace services
