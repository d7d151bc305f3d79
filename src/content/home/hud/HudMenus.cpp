#include "content/home/hud/HudParts.h"
#include "engine/ui/Layout.h"
#include "home/builder/building/BuilderInputController.h"
#include "ui/home/menus/ContextualMenus.h"

namespace game {

// A tray that waits below the lower edge. Returns its row.
template<class Menu> static std::pair<Menu&, Layout&> AddMenuTray(Under canvas, std::string name, float width,
                                                                  const YardLogic& yard) {
    auto& place = AddElement(canvas, std::move(name)).PlaceAt(at::bottom, {}, {0, 0});
    auto& tray = AddImage(place, "tray", "home/tile").PlaceAt(at::centre, {0, -160}, {width, 196});
    auto& menu = place.Host().Add<Menu>();
    menu.container = &tray.Host();
    menu.positionToMove = {0, 120, 0};
    menu.timeToMove = 0.5f;
    menu.builderInputController = &yard.input;
    return {menu, AddRow(tray, "row", 36).Fill(0, 36, 0, 0)};
}

static Button& AddMenuButton(Layout& row, std::string name, std::string_view art, std::string_view icon,
                             std::string term) {
    auto& button = AddHudButton(row, std::move(name), art, {124, 124});
    AddImage(button, "icon", icon).PlaceAt(at::centre, {0, 8}, {72, 72});
    AddCaption(button, std::move(term)).OwnArea().AnchoredPosition({0, -4});
    return button;
}

static Button& AddTurnButton(Layout& row, std::string name) {
    return AddMenuButton(row, std::move(name), "interface/round-button-blue", "home/rotate", "MenuTurnKeyId");
}

ContextualMenuController& AddEditMenu(Under canvas, const YardLogic& yard) {
    using Menu = ContextualMenuController;
    auto [menu, row] = AddMenuTray<Menu>(canvas, "edit menu", 540, yard);
    AddMenuButton(row, "sell", "home/round-button-orange", "home/sell", "MenuSellKeyId").Wire(menu, &Menu::SellAction);
    auto& turn = AddTurnButton(row, "turn");
    turn.Wire(menu, &Menu::RotateAction);
    menu.rotateButton = &turn.Host();
    AddMenuButton(row, "done", "home/round-button-green", "home/check", "MenuDoneKeyId").Wire(menu, &Menu::Cancel);
    return menu;
}

ContextualMenuBuyController& AddBuyMenu(Under canvas, const YardLogic& yard) {
    using Menu = ContextualMenuBuyController;
    auto [menu, row] = AddMenuTray<Menu>(canvas, "buy menu", 800, yard);
    auto& terms = AddElement(row, "terms").PlaceAt(at::centre, {}, {220, 124});
    auto addTerm = [&](std::string name, std::string_view icon, float y) {
        auto& plate = AddImage(terms, std::move(name), "interface/counter").PlaceAt(at::centre, {10, y}, {196, 64});
        AddImage(plate, "icon", icon).PlaceAt(at::left, {10, 0}, {70, 70});
        return &AddNumber(plate, "number", 44).Fill(50, 4, 20, 4);
    };
    menu.costLabel = addTerm("cost", "interface/coin", 26);
    menu.happinessLabel = addTerm("gain", "home/happiness", -48);

    menu.cancelBtn = &AddMenuButton(row, "cancel", "interface/round-button-red", "interface/close", "MenuCancelKeyId");
    menu.cancelBtn->Wire(menu, &Menu::Cancel);
    auto& turn = AddTurnButton(row, "turn new");
    turn.Wire(menu, &Menu::Rotate);
    menu.rotateButton = &turn.Host();
    menu.acceptBtn = &AddMenuButton(row, "accept", "home/round-button-green", "home/check", "MenuBuyKeyId");
    return menu;
}

}    // namespace game
