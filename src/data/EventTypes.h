#pragma once

// Catalogues and the savegame hold these by number: new ones go to the end.
namespace game {

enum class LiveOpType { Welcome, NiceToMeetYou, LiveOpOffer, WeekendOffer, RoadMap, WaglyPass, Empty };

// The first four have the numbers of their LiveOpType.
enum class InitialPackType { Welcome, NiceToMeetYou, LiveOpOffer, WeekendOffer, Empty };

enum class TimeRepeat { Once, Day, Week, ByLevel };

enum class SinglePlayerEventType { LevelQuest, Streak, MicroQuest };

// What a micro-quest counts.
enum class MicroQuestEventType { RedTile, FlyingDisc };

// The parts that the road map is built of.
enum class RoadMapPrefabType { Arrow, PremiumItem, FreeItem };

}    // namespace game
