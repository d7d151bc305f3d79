#pragma once

#include "content/debug/DeveloperTools.h"
#include "engine/ui/DebugGui.h"
#include "engine/ui/InputField.h"
#include "tests/match3/states/PlayedScene.h"

namespace game {

// Touches the developers' panels in a played scene.
template<class Played> struct WithPanels : Played {
    template<class T> static T& Tool() { return *Ref(The<Scenes>().FindFirst<T>(Include::All)); }

    // ---- The buttons, by their texts
    static SceneObject& Key(std::string_view text) { return *Ref(Tool<DebugGui>().Host().FindChild(text)); }
    void Press(std::string_view text) {
        this->Wait(0.05);
        auto corners = Key(text).template Need<Area>().WorldCorners();
        this->Touch(Vector2((corners[0] + corners[2]) / 2));
    }
    static void Fill(std::string_view hint, std::string_view text) { Key(hint).template Need<InputField>().Text(text); }

    // ---- The cheat panel
    static const DebugGui::Control* Find(std::string_view text) {
        auto& controls = Tool<DebugGui>().Controls();
        auto found = std::ranges::find(controls, text, &DebugGui::Control::text);
        return found == controls.end() ? nullptr : &*found;
    }
    void Cheat(std::string_view text, float along = 0.5f) {    // scrolled into view first
        constexpr Vector2 onPanel{100, 300};
        this->Wait(0.05);
        for (int turns = 0; turns < 200 && Find(text); ++turns) {
            auto control = *Find(text);
            auto point = control.area.At({along, 0.5f});
            if (control.shown.Contains(point)) {
                this->Touch(DebugGui::Flipped(point));
                return this->game->process.RunFrames(1);
            }
            The<Touches>().Feed(Touches::mouse, TouchPhase::Moved, DebugGui::Flipped(onPanel));
            The<Touches>().FeedWheel(point.y < onPanel.y ? 3 : -3);
            this->game->process.RunFrames(2);
        }
        throw std::runtime_error("The cheat panel doesn't show " + std::string(text));
    }
};

}    // namespace game
