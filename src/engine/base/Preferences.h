#pragma once

#include "engine/base/Value.h"

#include <string>
#include <string_view>

namespace engine {

// Small values that a device keeps for the game: The<Preferences>(). Each change is kept when its call returns, so
// nothing is lost when the game is killed. It doesn't wait for the disk: a loss of power may cost the last changes.
class Preferences {
public:
    Preferences();
    bool Flush();    // waits until all changes are on the disk, and tells whether they are

    // The fallback is the answer for a key that is absent or holds another kind of value.
    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;
    std::string GetString(std::string_view key, std::string_view fallback = {}) const;
    void SetInt(std::string_view key, int value) { Set(key, static_cast<std::int64_t>(value)); }
    void SetFloat(std::string_view key, float value) { Set(key, static_cast<double>(value)); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }

    void DeleteKey(std::string_view key) { Change({{{std::string(key), Value()}}}); }

    // When the game is killed, all of these changes are kept or none. A key whose new value is nothing is deleted.
    void Change(const Dictionary& changes);

private:
    void Set(std::string_view key, Value value) { Change({{{std::string(key), std::move(value)}}}); }
    void Apply(const Dictionary& changes);

    Dictionary values;
    std::size_t changesSize = 0;    // in the file, in bytes
};

}    // namespace engine
