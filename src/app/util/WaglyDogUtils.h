#pragma once

#include "data/Engine.h"
#include "data/ProductReceived.h"
#include "engine/base/DateTime.h"
#include "engine/base/Math.h"
#include "engine/base/Strings.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// The yard, as far as a dog looks for a place to go.
class IYardCells {
public:
    virtual ~IYardCells() = default;

    // The positions of all free cells of one grid, which is chosen at random among those that have any.
    virtual std::vector<Vector3> GetFreePositionsOfRandomGrid() const = 0;
};

// Small things that many screens need.
namespace WaglyDogUtils {

enum class Languages { Spanish, English, French, German, Italian, Portuguese };

// ---- Times

std::string ConvertToTime(double remainingSeconds);    // 0:00:59, 1d 1:01:01
std::string RemainingTimeText(TimeSpan remaining);     // the same without hours where there are none: 00:59, 2d 03:04
DateTime GetDateTimeFromUNIXTimestamp(double timestamp);    // as the device's clock shows it

// ---- Numbers and rewards

double TruncateDecimal(double value, int precision);    // to so many decimals, toward zero
int CircularUpdateValue(int value, int maximumValue, int minimumValue, int sign);

// What stands beside a reward's picture. A dog and what comes by tiles have no quantity: both throw.
std::string GetQuantityTextForProduct(const ProductReceived& product, bool hasMultiplier);
bool IsProductInfiniteBooster(const ProductReceived& product);

// ---- Enumerations

template<class E> constexpr int GetIntValueFromEnumValue(E value) { return static_cast<int>(value); }
template<class E> std::optional<E> GetEnumUpTypeFromId(std::string_view powerUpId) {    // whatever the letters' case
    for (auto& [name, number] : EnumerationOf<E>().enumerators)
        if (ToUpper(name) == ToUpper(powerUpId)) return static_cast<E>(number);
    return {};
}

// ---- Objects

// A random free place whose squared distance from the dog exceeds minDistance. If none is that far away, it is the last
// free place, and in a full yard the world's origin.
Vector3 GetRandomPositionInYard(const IYardCells& yard, Vector3 dog, float minDistance);

// Inactive copies to be shown when they are needed.
template<class T>
void CreatePoolOfPrefab(int limit, const SceneObject& prefab, std::vector<Ref<T>>& pool, SceneObject& parent) {
    for (int i = 0; i < limit; ++i) {
        auto& copy = Copy(prefab, &parent);
        copy.Active(false);
        copy.name = Format("{0} + {1}", prefab.name, i);
        pool.push_back(&copy.Need<T>());
    }
}

}    // namespace WaglyDogUtils
}    // namespace game
