#include "CloudConflictAction.h"

#include "app/services/ServiceLocator.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

void CloudConflictAction::ShowConflictPanel(Progress local, Progress cloud, CloudConflictWorkflow& workflow) {
    auto ifStillThere = [self = Ref(this), workflow = Ref(&workflow)](auto select) {
        return [=] {
            if (self && workflow) select(*self, *workflow);
        };
    };
    auto keepCloud = ifStillThere([cloud](auto& self, auto& workflow) { self.SelectCloudSavegame(cloud, workflow); });
    auto keepLocal = ifStillThere([cloud](auto& self, auto& workflow) { self.SelectLocalSavegame(cloud, workflow); });
    windows.AskWhichToKeep(*cloud, *local, keepCloud, keepLocal);
}

void CloudConflictAction::SelectCloudSavegame(const Progress& cloud, CloudConflictWorkflow& workflow) {
    GameSessionData::Find()->PlayerIsInSignInFlow = false;
    workflow.EndComparison();
    Service<SavegameManagerService>().OverrideSavegameFile(cloud);
    if (isInit) workflow.OnPlayerFinishedAction.Raise();
    else windows.RestartGame();
}

void CloudConflictAction::SelectLocalSavegame(const Progress& cloud, CloudConflictWorkflow& workflow) {
    auto& session = *GameSessionData::Find();
    session.PlayerIsInSignInFlow = false;
    session.HasChangedUser = false;
    session.PlayerHadHadConflicts = true;
    workflow.EndComparison();
    auto& progress = Service<SavegameManagerService>();
    progress.TurnDown(*cloud);
    progress.TournamentData() = {};
    progress.Save();
    workflow.OnPlayerFinishedAction.Raise();
}

void CloudConflictAction::ReloadFromCloud(Progress, Progress cloud, CloudConflictWorkflow& workflow) {
    auto& session = *GameSessionData::Find();
    session.PlayerIsInSignInFlow = false;
    session.ResetLoadedInSplashVariables();
    auto take = [cloud](CloudConflictWorkflow& workflow) {
        workflow.EndComparison();
        Service<SavegameManagerService>().OverrideSavegameFile(cloud);
    };
    if (isInit) {
        take(workflow);
        Ref stillThere(&workflow);
        workflow.OnNothingToDo.Raise(CloudActionCauseType::PlayerDidTheirAction);
        if (stillThere) workflow.OnPlayerFinishedAction.Raise();
    } else
        windows.TellOfNewerProgress([take, self = Ref(this), workflow = Ref(&workflow)] {
            if (!self || !workflow) return;
            take(*workflow);
            self->windows.RestartGame();
        });
}

}    // namespace game
