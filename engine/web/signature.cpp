/*
 * Checks an Ed25519 signature with OpenSSL, whose functions are looked up while the program runs.
 * Key and signature are turned into bytes first, so input that yields the wrong number of bytes is
 * refused before libcrypto is opened. A missing library, a refused key and a signature that does
 * not match all give false.
 */
#include "engine/web/signature.h"

#include <openssl/evp.h>

#include <charconv>
#include <memory>
#include <vector>

#include "engine/system/loaded_library.h"

namespace engine {

namespace {
struct CryptoLibrary {  // loaded for the first signature
  const LoadedLibrary Library{"libcrypto.so.3"};
  decltype(&EVP_PKEY_new_raw_public_key) const MakeKey = Library.Find("EVP_PKEY_new_raw_public_key");
  decltype(&EVP_PKEY_free) const FreeKey = Library.Find("EVP_PKEY_free");
  decltype(&EVP_MD_CTX_new) const MakeCheck = Library.Find("EVP_MD_CTX_new");
  decltype(&EVP_MD_CTX_free) const FreeCheck = Library.Find("EVP_MD_CTX_free");
  decltype(&EVP_DigestVerifyInit) const Begin = Library.Find("EVP_DigestVerifyInit");
  decltype(&EVP_DigestVerify) const Check = Library.Find("EVP_DigestVerify");
};
}  // namespace

// Empty when a character is no hexadecimal digit.
static std::vector<unsigned char> BytesFrom(std::string_view digits) {
  std::vector<unsigned char> bytes(digits.size() / 2);
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    // Each pair of digits gives one byte: "1f" gives 31. With "1g" the parser stops at the g,
    // short of `end`.
    const char* const end = digits.data() + 2 * i + 2;
    if (std::from_chars(end - 2, end, bytes[i], 16).ptr != end) return {};
  }
  return bytes;
}

bool IsSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature) {
  constexpr std::size_t KeySize = 32, SignatureSize = 64;
  const std::vector<unsigned char> keyBytes = BytesFrom(publicKey), signatureBytes = BytesFrom(signature);
  if (keyBytes.size() != KeySize || signatureBytes.size() != SignatureSize) return false;
  const CryptoLibrary crypto;
  if (!crypto.Library) return false;
  // `key` and `check` are declared after `crypto`, so they are freed while its functions are still
  // there.
  const std::unique_ptr<EVP_PKEY, decltype(crypto.FreeKey)> key(
      crypto.MakeKey(EVP_PKEY_ED25519, nullptr, keyBytes.data(), KeySize), crypto.FreeKey);
  const std::unique_ptr<EVP_MD_CTX, decltype(crypto.FreeCheck)> check(crypto.MakeCheck(), crypto.FreeCheck);
  // Ed25519 brings its own hash, so no digest is named. OpenSSL may return negative numbers for
  // errors, hence the comparison with 1.
  return key && check && crypto.Begin(check.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         crypto.Check(check.get(), signatureBytes.data(), SignatureSize,
                      reinterpret_cast<const unsigned char*>(text.data()), text.size()) == 1;
}

}  // namespace engine
