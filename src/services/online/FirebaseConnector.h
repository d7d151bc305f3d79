#pragma once

#include "data/Engine.h"
#include "platform/Backend.h"

namespace game {

// Knows who is signed in at the backend, and tells everybody when that changes. The credential for a sign-in comes from
// one of the login managers.
class FirebaseConnector : public Object {
public:
    // The first OnAuthStateChanged follows in a later frame. Works again after a restart of the game.
    void Initialize();
    bool ServiceInitialized() const { return serviceInitialized; }

    const std::optional<platform::User>& FirebaseUser() const { return firebaseUser; }

    void SignInWithCredential(const platform::Credential& credential);
    void SignInHasEnded(const Task<platform::User>& signIn);
    void SignInWithUserAndPassword() {}    // there are no accounts with a password
    void SignOut();

    Event<> OnInitCompleted;
    Event<> OnAuthStateChanged;
    Event<> OnSignInWithFirebaseOk;
    Event<> OnSignInWithFirebaseError;
    Event<> OnSignedOut;

private:
    void HandleStateChange();

    bool serviceInitialized = false;
    std::optional<platform::User> firebaseUser;
    Connection stateChanges;
};

}    // namespace game
