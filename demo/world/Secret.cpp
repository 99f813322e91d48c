/*
 * Checks secrets against a salted PBKDF2 hash. Until `set` is called, `is` compares with the known
 * text; from then on only the hash counts.
 */
#include "demo/world/Secret.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <span>
#include <stdexcept>

namespace demo {

namespace {

// Not stored with the hash: a change makes hashes kept from before fail to match.
constexpr int rounds = 210'000;  // a tenth of a second
// In characters: 18 random bytes encode to 24 without padding, and `is` cuts the salt off by this
// length.
constexpr size_t saltLength = 24;

std::string encode(std::span<const unsigned char> bytes) {
  // Includes the terminating null that EVP_EncodeBlock writes but doesn't count: 64 bytes need 88
  // + 1.
  std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
  text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), std::ssize(bytes)));
  return text;
}

std::string newSalt() {
  std::array<unsigned char, saltLength / 4 * 3> bytes;
  if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("No random numbers for a salt");
  return encode(bytes);
}

std::string hashOf(const std::string& text, const std::string& salt) {
  std::array<unsigned char, 64> digest;
  if (PKCS5_PBKDF2_HMAC(text.data(), std::ssize(text), reinterpret_cast<const unsigned char*>(salt.data()),
                        std::ssize(salt), rounds, EVP_sha512(), digest.size(), digest.data()) != 1)
    throw std::runtime_error("A secret can't be hashed");
  return salt + encode(digest);
}

}  // namespace

void Secret::set(const std::string& text) {
  hash = hashOf(text, newSalt());
}

bool Secret::is(const std::string& text) const {
  return hash.empty() ? text == known_ : hashOf(text, hash.substr(0, saltLength)) == hash;
}

}  // namespace demo
