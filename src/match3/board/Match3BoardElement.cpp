#include "Match3BoardElement.h"

#include "match3/board/BoardData.h"
#include "match3/board/play/Move.h"
#include "match3/board/TextOf.h"
#include "match3/board/View.h"
#include "match3/engine/matches/LockChecker.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/presentation/effects/AbstractEffect.h"

namespace game {

void Match3BoardElement::InitComponent(bool forceInit) {
    if (Initialized && !forceInit) return;
    LockChecker::Preload();
    Initialized = true;
    if (!movement) movement = Host().Find<Move>();
    if (!view) view = Host().FindBelow<View>(Include::All);
    if (SceneObject* prefab = view ? nullptr : viewPrefab) {
        auto& made = Copy(*prefab, &Host());
        made.LocalPosition({});
        view = made.Find<View>();
    }
    if (movement) movement->Init(this, forceInit);
    if (view) view->Init(this, forceInit);
}

// ---- Claims, locks, selection

bool Match3BoardElement::Retain(Component* newOwner, bool forceRetain) {
    if (!owner || forceRetain) owner = newOwner;
    return owner.Get() == newOwner;
}

void Match3BoardElement::Lock() {
    LockChecker::Instance()->RegisterLock(*this);
    ++isLocked;
}

void Match3BoardElement::Unlock() {
    LockChecker::Instance()->UnregisterLock(*this);
    if (isLocked > 0 && --isLocked == 0) OnElementUnlocked.Raise();
}

void Match3BoardElement::Select(bool selected) {
    isSelected = selected;
    OnAnyElementSelected.Raise(*this, selected);
}

void Match3BoardElement::TakeStabilityLock() {
    if (StabilityChecker::IsInstanceValid()) StabilityChecker::Instance()->IncreaseLock(this);
}

void Match3BoardElement::ReleaseStabilityLock() {
    if (StabilityChecker::IsInstanceValid()) StabilityChecker::Instance()->DecreaseLock(this);
}

// ---- Requests to hit or destroy the element

bool Match3BoardElement::CanBeDestroyed(const Component* source) const {
    bool isFree = !isBeingDestroyed && (!owner || owner.Get() == source) && !sourceDestroy;
    return isFree || !sourceMovement;
}

void Match3BoardElement::Destroy(Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit,
                                 bool forceCallOnFinishDestroy) {
    Destroy(1, source, forceCallOnFinishDestroy, forceDestroy, useEffect, std::move(onFinishHit));
}

void Match3BoardElement::Destroy(int damage, Component* source, bool forceCallOnFinishDestroy, bool forceDestroy,
                                 bool useEffect, Callback onFinishHit) {
    if (!forceDestroy) {
        if (!CanBeDestroyed(source)) return;
        if (isBeingDestroyed)
            return LogWarning("trying to destroy a tile what is being destroying for: " + TextOf(sourceDestroy.Get()));
    } else if (sourceMovement && ((owner && owner.Get() != source) || sourceDestroy)) return;

    Retain(this);
    sourceDestroy = source;
    if (!isDestructible && !forceDestroy) {
        Release();
        sourceDestroy = nullptr;
    } else if (health > damage) {
        health -= damage;
        ElementHit(std::move(onFinishHit));
    } else if (health > 0) {
        if (PreDestroy()) {
            DamageElement(damage);
            destructionBegan = true;
            ElementDestroy(useEffect, std::move(onFinishHit), forceCallOnFinishDestroy);
        } else {
            Release();
            if (IsLocked()) Unlock();
            sourceDestroy = nullptr;
        }
    }
}

void Match3BoardElement::LinkElementDestroyedCallbacks(Callback callback) {
    if (callback) OnElementDestroyedCallback = std::move(callback);
}

// ---- Destruction

void Match3BoardElement::ElementDestroy(bool useEffect, Callback onFinishDestroy, bool forceCallOnFinishDestroy) {
    isBeingDestroyed = true;
    TakeStabilityLock();
    if (IsLocked()) Unlock();
    OnStartElementDestroy.Raise(*this);

    bool wantsEffect = useEffect && destroyEffectPrefab;
    if (auto* effect = wantsEffect ? InstanceDestructionEffect(*this) : nullptr)
        PlayDestructionEffect(*effect, std::move(onFinishDestroy));
    else if (onFinishDestroy && (wantsEffect || forceCallOnFinishDestroy)) onFinishDestroy();

    if (!view) return EndDestroy();
    view->DestroyView(useEffect, [self = Ref(this)](View&) {
        if (self) self->EndDestroy();
    });
}

void Match3BoardElement::PlayDestructionEffect(AbstractEffect& effect, Callback endCallback) {
    effect.Init({});
    effect.Execute(this, std::move(endCallback));
}

void Match3BoardElement::EndDestroy() {
    Release();
    if (OnElementDestroyedCallback) OnElementDestroyedCallback();
    RemoveComponents();
    ReleaseStabilityLock();
}

// ---- Hits

void Match3BoardElement::ElementHit(Callback onFinishHit) {
    TakeStabilityLock();
    isBeingDestroyed = true;
    OnStartElementHit.Raise(*this);
    if (!view) return EndHit(std::move(onFinishHit));
    view->Hit([self = Ref(this), onFinishHit = std::move(onFinishHit)](View&) {
        if (self) self->EndHit(onFinishHit);
    });
}

// A forced request may have begun to destroy the element meanwhile. Nothing brings it back then.
void Match3BoardElement::EndHit(Callback onFinishHit) {
    if (!destructionBegan) {
        isBeingDestroyed = false;
        Release();
        sourceDestroy = nullptr;
    }
    if (onFinishHit) onFinishHit();
    ReleaseStabilityLock();
}

// ---- The end of the element's object

void Match3BoardElement::OnDestroy() {
    if (!std::exchange(wasOnAnyElementDestroyedRaised, true)) {
        OnAnyElementDestroyed.Raise(*this);
        OnElementDestroyed.Raise();
        sourceDestroy = nullptr;
    }
    RemoveComponents();
    if (StabilityChecker::IsInstanceValid()) StabilityChecker::Instance()->CleanLocksForObject(this);
    if (LockChecker::IsInstanceValid())
        for (; isLocked > 0; --isLocked) LockChecker::Instance()->UnregisterLock(*this);
}

}    // namespace game
