#include "AirplaneCombos.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/flow/boosters/BoosterGameConfig.h"
#include "match3/presentation/travellers/BH_AirplaneTrailTraveller.h"

namespace game {

static void SendOff(TargetTravellerElementEffect& traveller, TileType look, AbstractDestroyElementEffect* carried) {
    if (auto* airplane = dynamic_cast<BH_AirplaneTrailTraveller*>(&traveller)) airplane->effectCandidateTileType = look;
    traveller.Init(true, carried);
    traveller.SearchAndTravelToTarget(nullptr);
}

void BH_AirplaneComboDestroyEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    PostSound(effectSound);
    TargetDestroyElementEffect::Execute(elementPosition, std::move(onFinish));
}

void BH_AirplaneComboDestroyEffect::CalculateAffectedElements() {
    using enum LinkType;
    if (!Origin()) return;
    for (auto side : {TopLeft, Top, TopRight, Left, Right, BottomLeft, Bottom, BottomRight})
        if (auto* piece = Origin()->ImmediateNeighbor(side); piece && !piece->owner) Affect(piece);
}

void BH_AirplaneComboDestroyEffect::InstanceTravellers() {
    for (int left = BoosterGameConfig::AirplaneMultiplier() * affectedRatio; left > 0; --left)
        if (auto* airplane = MakeTraveller(0)) SendOff(*airplane, TileType::SPECIAL_AIRPLANE, nullptr);
}

void BH_AirplaneDropEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    PostSound(effectSound);
    PostSoundsFor(soundBySourceTypeList, EffectCandidate);
    TargetDropElementEffect::Execute(elementPosition, std::move(onFinish));
}

void BH_AirplaneDropEffect::InstanceTraveller() {
    auto look = EffectCandidate ? EffectCandidate->sourceTileType : TileType::Count;
    for (int left = BoosterGameConfig::AirplaneMultiplier(); left > 0; --left)
        if (auto* airplane = MakeTraveller(0)) SendOff(*airplane, look, GetEffectForCombo());
}

}    // namespace game
