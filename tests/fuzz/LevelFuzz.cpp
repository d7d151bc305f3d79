// Looks for texts that the reader of levels can't stand. Build the tests first, then this by hand, from the root:
//
//     clang++-19 -std=c++23 -O1 -g1 -include algorithm -Isrc -I. -fsanitize=fuzzer,address,undefined \
//         -fno-sanitize-recover=undefined -fuse-ld=lld-19 -o build/level-fuzz tests/fuzz/LevelFuzz.cpp \
//         src/level/*.cpp src/engine/base/{Record,Types,Value}.cpp \
//         $(find build/test/CMakeFiles/game.dir -name '*.o' -not -path '*/src/level/*') \
//         -Wl,--start-group build/test/*.a -Wl,--end-group \
//         $(pkg-config --libs sdl2 SDL2_image SDL2_ttf SDL2_mixer sqlite3)
//     mkdir -p build/levels && build/level-fuzz -detect_leaks=0 -max_len=20000 build/levels tests/level/damaged assets/levels
//
// What it finds belongs into tests/level/damaged, which a test reads.

#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "level/LevelDataSO.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/setup/LevelBoardData.h"
#include "tests/level/LevelContent.h"

#include <cstring>
#include <random>

using namespace game;

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace LevelGameObjectSerializer;
    LogCapture log;
    Process process;
    LevelContent content;
    std::string_view text(reinterpret_cast<const char*>(data), size);
    for (auto* root : {DeserializeLevelDataOrBoardDataToGameObjectFromStringText(text),
                       DeserializeLevelDataInfoToGameObjectFromStringText(text)})
        if (root) {
            if (root->Find<LevelBoardData>()) SerializeLevelDataFromGameObject(*root);
            root->DestroyNow();
        }
    return 0;
}

// ---- Changes one value of a document, as changed letters seldom leave one that can be read.

static void CollectValues(Value& value, std::vector<Value*>& all) {
    all.push_back(&value);
    if (auto* list = std::get_if<List>(&value))
        for (auto& item : *list) CollectValues(item, all);
    if (auto* dictionary = std::get_if<Dictionary>(&value))
        for (auto& [key, item] : dictionary->entries) CollectValues(item, all);
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t maxSize, unsigned seed) {
    std::minstd_rand random(seed);
    auto document = ReadJson({reinterpret_cast<const char*>(data), size});
    if (!document.problem.empty() || random() % 8 == 0) return LLVMFuzzerMutate(data, size, maxSize);
    std::vector<Value*> all;
    CollectValues(document.value, all);
    auto& changed = *all[random() % all.size()];
    const Value values[] = {{},         true,          false, 0,   -1, 1,      2,      7,
                            2147483647, -2147483648LL, 1e300, 0.5, "", "Cell", List(), Dictionary()};
    Value taken = random() % 2 ? *all[random() % all.size()] : values[random() % std::size(values)];
    auto* list = std::get_if<List>(&changed);
    if (list && !list->empty() && random() % 2) list->push_back((*list)[random() % list->size()]);
    else changed = std::move(taken);
    auto text = WriteJson(document.value);
    if (text.size() > maxSize) return LLVMFuzzerMutate(data, size, maxSize);
    std::memcpy(data, text.data(), text.size());
    return text.size();
}
