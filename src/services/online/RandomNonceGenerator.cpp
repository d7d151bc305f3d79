#include "RandomNonceGenerator.h"

#include "platform/Secrets.h"

#include <stdexcept>

namespace game {

constexpr std::string_view alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz-_";

RandomNonceGenerator::RandomNonceGenerator(int length) {
    if (length <= 0) throw std::invalid_argument("Expected nonce to have positive length");
    auto wanted = static_cast<std::size_t>(length);
    while (rawNonce.size() < wanted)
        for (auto byte : platform::RandomBytes(16))
            if (byte < alphabet.size() && rawNonce.size() < wanted) rawNonce += alphabet[byte];
}

std::string RandomNonceGenerator::GenerateSHA256NonceFromRawNonce(const std::string& rawNonce) {
    return platform::Sha256(rawNonce);
}

}    // namespace game
