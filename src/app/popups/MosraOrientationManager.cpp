#include "MosraOrientationManager.h"

#include "engine/scene/Camera.h"

namespace game {

void MosraOrientationManager::OnFrame() {
    auto size = The<Screen>().Size();
    if (size.x > size.y) RaiseOnOrientationChanged(MosraScreenOrientation::Landscape);
    if (size.x < size.y) RaiseOnOrientationChanged(MosraScreenOrientation::Portrait);
}

void MosraOrientationManager::RaiseOnOrientationChanged(MosraScreenOrientation newOrientation) {
    if (newOrientation == CurrentOrientation) return;
    OnOrientationChanged.Raise(newOrientation);
    CurrentOrientation = newOrientation;
}

}    // namespace game
