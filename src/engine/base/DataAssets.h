#pragma once

#include "Object.h"
#include "Process.h"
#include "Types.h"

#include <functional>

namespace engine {

// A record with an identity: a catalogue, some settings, a channel of events. It lies in a file of the asset folder.
//
//     struct ProductsList : DataAsset {
//         std::vector<ProductInfo*> products;
//         static Members Fields(auto list) { return Named<&ProductsList::products>(list); }
//     };
//
//     auto& list = The<DataAssets>().Load<ProductsList>("catalogue/products.json");
//
// A pointer to an asset is a field like any other: the file holds the other asset's path, or that asset itself.
class DataAsset : public Object {
public:
    std::string Name() const;    // of its file, without folder and ending

    std::string path;    // below the asset folder; empty for an asset inside another one's file
};

// The text of a file in the asset folder. It stays in memory for as long as somebody holds a copy of this object.
class TextAsset {
public:
    // The file's text, without any waiting, or null when there is no such file.
    const std::string* Wait() const { return load && *load ? &**load : nullptr; }

    // Gives the text, or null, to a handler in a later frame, unless nobody holds the text any more by then.
    void Then(std::function<void(const std::string*)> handler) const;

private:
    friend class DataAssets;
    std::shared_ptr<const std::optional<std::string>> load;
};

// What was loaded from the asset folder: The<DataAssets>(). There is one object for each path, and it stays. What can't
// be used in a file is logged with its place and keeps its default.
class DataAssets {
public:
    // A missing file is logged too, and everything in the asset has its default.
    template<class T> T& Load(std::string_view path) {
        if (T* found = Find<T>(path)) return *found;
        LogMissing(path);
        return Add(std::make_unique<T>(), path);
    }

    // Null when there is no such file, or when it holds something else.
    template<class T> T* Find(std::string_view path) {
        auto file = Normal(path);
        for (auto& asset : assets)
            if (!file.empty() && asset->path == file)
                if (T* loaded = dynamic_cast<T*>(asset.get())) return loaded;
        auto document = ReadDocument(path);
        if (!document) return nullptr;
        Problems problems;
        auto made = MakeNamed<T>(*document, problems, {});
        T* asset = made ? &Add(std::move(made), path) : nullptr;    // added first, as its fields may refer back to it
        if (asset) ReadMembers(*document, *asset, problems);
        LogProblems(path, problems);
        return asset;
    }

    // An asset that was made by code is found like any other.
    template<class T> T& Add(std::unique_ptr<T> asset, std::string_view path = {}) {
        T& added = *asset;
        added.path = Normal(path);
        assets.push_back(std::move(asset));
        return added;
    }

    TextAsset LoadText(std::string_view path) const;

    static void LogProblems(std::string_view path, const Problems& problems);

private:
    static std::string Normal(std::string_view path);
    static std::optional<Value> ReadDocument(std::string_view path);
    static void LogMissing(std::string_view path);

    std::vector<std::unique_ptr<DataAsset>> assets;
};

// The content of a file below the asset folder, or nothing. A path that leads out of that folder finds nothing, so
// names may come from anywhere.
std::optional<std::string> ReadAsset(std::string_view path);

template<std::derived_from<DataAsset> T> struct Codec<T*> {
    static constexpr bool neverNull = true;
    static Value Write(T* from) {
        if (!from) return {};
        if (!from->path.empty()) return from->path;
        return WriteNamed(*from);
    }
    static void Read(const Value& from, T*& to, Problems& problems, const std::string& place) {
        auto& assets = The<DataAssets>();
        if (auto* path = from.As<std::string>()) {
            if (T* found = assets.Find<T>(*path)) to = found;
            else problems.push_back(place + ": there is no fitting asset \"" + *path + "\"");
        } else if (auto made = ReadNamed<T>(from, problems, place)) to = &assets.Add(std::move(made));
    }
};

}    // namespace engine
