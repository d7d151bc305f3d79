#pragma once

#include <cstdint>
#include <cstring>
#include <span>

namespace engine {

// Stands for many values, to tell later whether they are still the same. They must have no padding.
class Fingerprint {
public:
    template<class... Values> void Add(const Values&... values) { (AddBytes(&values, sizeof values), ...); }
    template<class Value> void AddAll(std::span<const Value> values) {
        Add(values.size());
        AddBytes(values.data(), values.size_bytes());
    }
    bool operator==(const Fingerprint&) const = default;

private:
    void AddBytes(const void* start, std::size_t count) {
        auto* bytes = static_cast<const char*>(start);
        for (; count >= 8; count -= 8, bytes += 8) AddWord(bytes, 8);
        if (count > 0) AddWord(bytes, count);
    }
    void AddWord(const char* bytes, std::size_t count) {
        std::uint64_t word = 0;
        std::memcpy(&word, bytes, count);
        state = (state ^ word) * 0x9e3779b97f4a7c15;
        state ^= state >> 32;
    }

    std::uint64_t state = 1;
};

}    // namespace engine
