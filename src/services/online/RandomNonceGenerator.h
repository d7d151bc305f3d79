#pragma once

#include <string>

namespace game {

// Makes a text that nobody can foresee. Whoever shows it later proves to have asked with its digest before.
class RandomNonceGenerator {
public:
    explicit RandomNonceGenerator(int length);

    const std::string& RawNonce() const { return rawNonce; }
    static std::string GenerateSHA256NonceFromRawNonce(const std::string& rawNonce);

private:
    std::string rawNonce;
};

}    // namespace game
