/*
 * Makes random secrets and computes SHA-256 fingerprints, both as 64 lower-case hexadecimal
 * digits. Fingerprint pads a copy of the text to whole blocks of 64 bytes and feeds them in order
 * to Mix, which updates eight running words. NewSecret fills the same eight words with random
 * bits, so both end in Hexadecimal. No state outlives a call.
 */
#include "services/backend/secret.h"

#include <array>
#include <bit>
#include <cstdint>
#include <random>

namespace services {

using Words = std::array<std::uint32_t, 8>;

// Writes each word from its highest four bits down and keeps leading zeros, so eight words give
// exactly 64 digits: the word 0x1f becomes "0000001f".
static std::string Hexadecimal(const Words& words) {
  std::string text;
  for (const std::uint32_t word : words)
    for (int shift = 28; shift >= 0; shift -= 4) text += "0123456789abcdef"[word >> shift & 15];
  return text;
}

std::string NewSecret() {
  std::random_device device;  // the system's own source
  Words words;
  for (std::uint32_t& word : words) word = device();
  return Hexadecimal(words);
}

// SHA-256's constants: the first 32 bits behind the point of the cube roots of the first 64 primes.
static constexpr std::uint32_t Constants[64] = {
    0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
    0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
    0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
    0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
    0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
    0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
    0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
    0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2};

// Works one block of 64 bytes into the state. The caller must supply all 64 bytes, in the order of
// the text, since each block builds on the state the last one left.
static void Mix(Words& state, const char* block) {
  std::uint32_t w[64];
  for (int i = 0; i < 16; ++i) {
    w[i] = 0;
    // Bytes are read highest first, whatever the order of the machine. Without the cast a byte
    // from 0x80 up could be negative and would set all the higher bits of the word.
    for (int byte = 0; byte < 4; ++byte) w[i] = w[i] << 8 | static_cast<unsigned char>(block[i * 4 + byte]);
  }
  // Stretches the 16 words of the block to the 64 that the rounds use. Sums wrap at 32 bits, as
  // the algorithm demands.
  for (int i = 16; i < 64; ++i) {
    const std::uint32_t a = w[i - 15], b = w[i - 2];
    w[i] = w[i - 16] + w[i - 7] + (std::rotr(a, 7) ^ std::rotr(a, 18) ^ a >> 3) +
           (std::rotr(b, 17) ^ std::rotr(b, 19) ^ b >> 10);
  }
  auto [a, b, c, d, e, f, g, h] = state;
  for (int i = 0; i < 64; ++i) {
    const std::uint32_t first =
        h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) + ((e & f) ^ (~e & g)) + Constants[i] + w[i];
    const std::uint32_t second =
        (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
    // The order matters: each variable is passed on before it is overwritten, and e takes the old
    // d before d takes c.
    h = g, g = f, f = e, e = d + first;
    d = c, c = b, b = a, a = first + second;
  }
  const Words mixed = {a, b, c, d, e, f, g, h};
  // Adds the result to the old state instead of replacing it, which is what chains the blocks.
  for (int i = 0; i < 8; ++i) state[i] += mixed[i];
}

std::string Fingerprint(std::string_view text) {
  Words state = {0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a, 0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};
  std::string filled(text);  // ends with a one, zeros, and its length in bits
  filled += '\x80';
  // Leaves 8 bytes free at the end of a block. "abc" has 4 bytes with its marker and gets 52
  // zeros, 56 in all; a text of 56 bytes has 57 and gets 63, so it spills into a second block.
  filled.append((120 - filled.size() % 64) % 64, '\0');
  // Counts the bits of the text alone, without the padding, highest byte first. These 8 bytes
  // complete the last block.
  for (int shift = 56; shift >= 0; shift -= 8) filled += static_cast<char>(std::uint64_t{text.size()} * 8 >> shift);
  for (std::size_t i = 0; i < filled.size(); i += 64) Mix(state, &filled[i]);
  return Hexadecimal(state);
}

}  // namespace services
