#pragma once

#include <any>
#include <map>
#include <string>
#include <type_traits>
#include <typeindex>

namespace game {

// What is handed to a state that is entered. Each kind of state names its keys with an enumeration of its own, so equal
// numbers of different enumerations are different keys; the machine itself reads the plain number 0.
class Parameters {
public:
    class Key {
    public:
        Key(const char* name) : type(typeid(std::string)), name(name) {}
        template<class T> requires std::is_enum_v<T> || std::is_same_v<T, int>
        Key(T number) : type(typeid(T)),
                        number(static_cast<int>(number)) {}
        auto operator<=>(const Key&) const = default;

    private:
        std::type_index type;
        int number = 0;
        std::string name;
    };

    Parameters() = default;
    Parameters(std::initializer_list<std::pair<const Key, std::any>> values) : values(values) {}

    void Set(Key key, std::any value) { values.insert_or_assign(std::move(key), std::move(value)); }
    bool IsEmpty() const { return values.empty(); }
    bool Has(const Key& key) const { return values.contains(key); }

    // Null when the key is absent or its value is of another type.
    template<class T> const T* Find(const Key& key) const {
        auto found = values.find(key);
        return found == values.end() ? nullptr : std::any_cast<T>(&found->second);
    }
    template<class T> T Get(const Key& key, T fallback = {}) const {
        auto* value = Find<T>(key);
        return value ? *value : fallback;
    }

private:
    std::map<Key, std::any> values;
};

}    // namespace game
