#pragma once

#include "match3/presentation/views/BH_TileView.h"

#include <vector>

namespace engine {
class Sprite;
}

namespace game {

struct BH_LayerElement {
    Ref<SceneObject> graphicLayer;
    Ref<SceneObject> destroyParticleLayer;    // when it goes; like the sound it may be none
    std::string destroyAudioEvent;
};

// A tile under layers that lie on each other: each hit takes the outermost away. What is seen follows from the tile's
// health, which a level may still raise after the view has been set up.
class BH_ChainLayeredTileView : public BH_TileView {
public:
    void SetupView() override;
    void Hit(End endCallback) override;    // ends after waitForHitDestroy
    SceneObject* Outermost() const;        // of the layers that can be seen; null when there is none

    std::vector<BH_LayerElement> layerElementsList;    // the outermost first
    float waitForHitDestroy = 0.32f;
    bool lastLayerOnLastHit = false;    // the last point of health has a layer as well

    void OnStart() override;

protected:
    virtual void ShowLayers();
    int Health() const;
    int LayersGone() const;
    void BreakLayer(bool isHeard = true);    // the one that the tile has just lost
    void FinishHitLater(End endCallback);
};

// A tile of which only the outermost layer is seen. The board needn't wait for its hits.
class BH_SingleViewLayeredTileView : public BH_ChainLayeredTileView {
public:
    void Hit(End endCallback) override;
    Vector3 GetParticlePosition() const override { return Host().Position() + particlesFXOffset; }

    bool hideBaseGraphicLayer = false;    // while there are layers
    Ref<SceneObject> baseGraphicLayerToHide;
    Vector3 particlesFXOffset;

protected:
    void ShowLayers() override;
};

// A jar with one picture for each point of health.
class BH_CookieJarTileView : public BH_ChainLayeredTileView {
public:
    struct PotLayerElement {
        const Sprite* jarSprite = nullptr;
        int life = 0;
        Ref<SceneObject> destroyParticleLayer;    // when a hit leaves the jar with this much life
        std::string destroyAudioEvent;
    };

    void Hit(End endCallback) override;
    Vector3 GetParticlePosition() const override { return Host().Position() + particlesFXOffset; }
    const PotLayerElement* GetPotLayerElement() const;    // the one with the most life up to the tile's health
    void SetJarSprite(const Sprite* sprite);

    std::vector<PotLayerElement> jarLayerElements;
    Vector3 particlesFXOffset;

protected:
    void ShowLayers() override;
};

// A container over several cells, whose layers are the things in it. Hits end at once, and blasts only rock it.
class BH_MultiboardpieceViewTileCollectibleContainerView : public BH_ChainLayeredTileView {
public:
    void Hit(End endCallback) override;
    void AffectedByShockwave(Vector3 worldOrigin, std::optional<float> distance = {}) override;
};

}    // namespace game
