#include "FirebaseConnector.h"

namespace game {

void FirebaseConnector::Initialize() {
    auto& backend = The<platform::Backend>();
    serviceInitialized = true;
    stateChanges = backend.authentication.OnStateChanged([this] { HandleStateChange(); });
    OnInitCompleted.Raise();
    backend.analytics.LogEvent(platform::Analytics::loginEvent);
}

void FirebaseConnector::HandleStateChange() {
    auto& current = The<platform::Backend>().authentication.CurrentUser();
    bool hasSignedOut = firebaseUser && !current;
    firebaseUser = current;
    if (hasSignedOut) OnSignedOut.Raise();
    OnAuthStateChanged.Raise();
}

void FirebaseConnector::SignInWithCredential(const platform::Credential& credential) {
    The<platform::Backend>().authentication.SignInWithCredential(credential).Then([self = Ref(this)](auto& signIn) {
        if (self) self->SignInHasEnded(signIn);
    });
}

void FirebaseConnector::SignInHasEnded(const Task<platform::User>& signIn) {
    if (!signIn.Succeeded()) return OnSignInWithFirebaseError.Raise();
    firebaseUser = signIn.Result();
    OnSignInWithFirebaseOk.Raise();
}

void FirebaseConnector::SignOut() { The<platform::Backend>().authentication.SignOut(); }

}    // namespace game
