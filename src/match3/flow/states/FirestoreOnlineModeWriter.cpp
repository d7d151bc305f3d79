#include "FirestoreOnlineModeWriter.h"

#include "app/services/ServiceLocator.h"
#include "services/tournament/CloudFunctionsService.h"

namespace game {

void FirestoreOnlineModeWriter::SaveScoreOfOnlineMode(int score, int level) {
    Service<CloudFunctionsService>().SaveScoreOfPlayer(score, level, {}, [self = Ref(this)](const Task<Value>& call) {
        if (self) (call.Succeeded() ? self->OnSavedSuccessfully : self->OnError).Raise();
    });
}

}    // namespace game
