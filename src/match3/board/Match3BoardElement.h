#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/base/Record.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/BoardCoord.h"

#include <functional>

namespace game {

class AbstractEffect;
class BoardData;
class Move;
class View;

// What cells and tiles have in common: health, who may take it, locks that keep the element out of play, and how a hit
// and a destruction go. Both hold a lock on the stability checker from their start to their end.
//
// A request first claims the element. With health left afterwards the element is hit, else it is destroyed, unless
// PreDestroy refuses that.
class Match3BoardElement : public Component {
public:
    using Callback = std::function<void()>;

    static inline Event<Match3BoardElement&> OnAnyElementPreDestroyed;    // a destruction has been accepted
    static inline Event<Match3BoardElement&> OnStartElementDestroy;
    static inline Event<Match3BoardElement&> OnStartElementHit;
    static inline Event<Match3BoardElement&> OnAnyElementDestroyed;    // its object goes
    static inline Event<Match3BoardElement&, bool> OnAnyElementSelected;
    Event<> OnElementDestroyed;
    Event<> OnElementUnlocked;

    // Finds its movement and its view, and makes the view when there is only a template. Once, or again when forced.
    virtual void InitComponent(bool forceInit);

    // Requests one point of damage, which destroys the element when no health is left. The callback is called when the
    // hit or the effect of the destruction has ended; with forceCallOnFinishDestroy also without an effect.
    virtual void Destroy(Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit,
                         bool forceCallOnFinishDestroy);
    void Destroy(int damage, Component* source, bool forceCallOnFinishDestroy, bool forceDestroy, bool useEffect,
                 Callback onFinishHit);
    virtual bool CanBeDestroyed(const Component* source) const;
    void DamageElement(int damage) { health = std::max(0, health - damage); }    // and nothing else

    // Claims the element for the one who works on it, unless it is taken. Tells whether it is the owner's now. A claim
    // ends with each hit and destruction.
    virtual bool Retain(Component* newOwner, bool forceRetain = false);
    void Release() { owner = nullptr; }

    // Each Lock needs an Unlock. Locks that are left end with the element.
    virtual void Lock();
    virtual void Unlock();
    bool IsLocked() const { return isLocked > 0; }

    // Whether the element takes part in matches: it does while nothing is at work on it.
    virtual bool ActiveForMatch() const { return !IsLocked() && !isBeingDestroyed; }

    void Select(bool selected);
    bool IsSelected() const { return isSelected; }

    void LinkElementDestroyedCallbacks(Callback callback);    // at the end of its destruction; null keeps the old one

    int health = 1;
    bool LockInitialHealth = false;    // keeps the template's health when it is spawned
    bool isDestructible = true;        // by requests that aren't forced
    bool isDestructibleWithNearbyMatches = false;
    bool checkColorOnNearbyMatches = false;    // only matches of its own colour count
    Template viewPrefab;
    Template destroyEffectPrefab;

    static Members Fields(auto list) {
        using T = Match3BoardElement;
        return list(Field("health", &T::health), Field("LockInitialHealth", &T::LockInitialHealth),
                    Field("isDestructible", &T::isDestructible),
                    Field("isDestructibleWithNearbyMatches", &T::isDestructibleWithNearbyMatches),
                    Field("checkColorOnNearbyMatches", &T::checkColorOnNearbyMatches));
    }

    Ref<BoardData> Board;
    BoardCoord boardPosition;
    Ref<View> view;
    Ref<Move> movement;
    Ref<Component> owner;
    Ref<Component> sourceDestroy;                   // who destroys or hits it
    Ref<Component> sourceMovement;                  // who moves it
    bool isBeingDestroyed = false;                  // also while it is hit
    bool wasOnAnyElementDestroyedRaised = false;    // set it to have the element go silently
    bool Initialized = false;

    void OnDestroy() override;

protected:
    virtual bool PreDestroy() { return true; }
    virtual void ElementDestroy(bool useEffect, Callback onFinishDestroy, bool forceCallOnFinishDestroy);
    virtual void EndDestroy();
    virtual void ElementHit(Callback onFinishHit);
    virtual void EndHit(Callback onFinishHit);
    virtual void RemoveComponents() {}

    virtual AbstractEffect* InstanceDestructionEffect(Match3BoardElement& /*at*/) { return nullptr; }
    virtual void PlayDestructionEffect(AbstractEffect& effect, Callback endCallback);

    void TakeStabilityLock();
    void ReleaseStabilityLock();

    Callback OnElementDestroyedCallback;

private:
    int isLocked = 0;
    bool isSelected = false;
    bool destructionBegan = false;
};

}    // namespace game
