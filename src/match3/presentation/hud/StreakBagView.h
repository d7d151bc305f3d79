#pragma once

#include "data/Engine.h"
#include "engine/ui/Image.h"

#include <vector>

namespace game {

// The bag from which the prizes of a streak drop onto the board.
class StreakBagView : public Component {
public:
    void Init() {
        for (auto& prize : prizesImages) prize->Enabled(false);
    }
    void SetBagImages(const Sprite* bag, const Sprite* bagShadow) {
        image->sprite = bag;
        shadow->sprite = bagShadow;
    }
    void SetPrizesImages(const std::vector<const Sprite*>& sprites) {
        for (std::size_t i = 0; i < std::min(sprites.size(), prizesImages.size()); ++i) {
            prizesImages[i]->Enabled(true);
            prizesImages[i]->sprite = sprites[i];
        }
    }
    void DisablePrizeImage(std::size_t index) {
        if (index < prizesImages.size()) prizesImages[index]->Host().Active(false);
    }

    Ref<Image> image, shadow;
    std::vector<Ref<Image>> prizesImages;
};

}    // namespace game
