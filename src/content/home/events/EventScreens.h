#pragma once

// The screens of the live events: for each its popups, and what it adds to the screen above the yard.
namespace game {

class HomeUIController;

void RegisterJourneyTemplates();
void RegisterMicroQuestTemplates();
void RegisterPassTemplates();
void RegisterRoadMapTemplates();
void RegisterTournamentTemplates();

void AddJourneyToHud(HomeUIController& screen);
void AddMicroQuestToHud(HomeUIController& screen);
void AddPassToHud(HomeUIController& screen);
void AddRoadMapToHud(HomeUIController& screen);
void AddTournamentToHud(HomeUIController& screen);

}    // namespace game
