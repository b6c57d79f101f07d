#pragma once

#include "engine/data/Fields.h"
#include "engine/widgets/ButtonColors.h"
#include "play/display/PauseMenuSimple.h"
#include "ui/animation/UIMoveFromToAnimation.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class PauseMenu;
class PauseMenuSimple;
class PoolMatch;
class PoolStarter;
class SpriteButton;
class TableLayout;
class UISprite;
class Widget;

// A line of the pause menu. A tap closes the menu first.
class PauseMenuLine : public Component {
public:
    Ref<PauseMenuSimple> menu;
    FIELDS(PauseMenuLine, Component, menu)

    void OnClick();
    void ListOperations(OperationList& list) override;

protected:
    PauseMenuLine() = default;
    std::function<void()> action;
    L10NString question, title; // before it happens; none where empty
};

class PauseMenuButton : public PauseMenuLine {
public:
    Ref<Label> label;
    Ref<SpriteButton> button;
    Ref<Component> price;
    Ref<Label> priceLabel;
    FIELDS(PauseMenuButton, PauseMenuLine, label, button, price, priceLabel)

    enum class Kind { First, Middle, Last }; // back to play, something else, away from it
    void Init(const MatchDisplay::PauseMenuSimple::Button& description, Kind kind);
};

// One with a picture and a count.
class PauseMenuButtonSpecial : public PauseMenuLine {
public:
    Ref<UISprite> iconSprite;
    Ref<Label> countLabel;
    FIELDS(PauseMenuButtonSpecial, PauseMenuLine, iconSprite, countLabel)

    void Init(const MatchDisplay::PauseMenuSimple::SpecialButton& description);
};

// Slides in over the table, with the buttons that the rules of the match have given it. The table stands
// still until the menu is closed and what one of its lines led to is over.
class PauseMenuSimple : public Component, public MatchDisplay::PauseMenuSimple {
public:
    UIElementPool buttonsPool, specialButtonsPool;
    Ref<UISprite> backSprite; // as large as the buttons need
    Ref<TableLayout> table;
    Ref<Widget> buttonWidget, specialButtonWidget;
    Ref<UIMoveFromToAnimation> anim;
    Ref<Widget> initPosWidget, finalPosWidget; // where the panel hides and where it stands
    Ref<Widget> backgroundWidget;              // dims the table and keeps fingers off it
    Ref<Label> titleLabel, gameLabel;
    Ref<PauseMenu> olderMenu;           // opens in its place where it is chosen
    std::vector<Ref<::Button>> waysOut; // of what covers the table: the back key touches the first shown
    FIELDS(PauseMenuSimple, Component, buttonsPool, specialButtonsPool, backSprite, table, buttonWidget,
           specialButtonWidget, anim, initPosWidget, finalPosWidget, backgroundWidget, titleLabel, gameLabel,
           olderMenu, waysOut)

    void SetButtons(std::vector<Button> list) override { buttons = std::move(list); }
    void SetSpecialButtons(std::vector<SpecialButton> list) override { specialButtons = std::move(list); }
    void SetOnOpen(std::function<void()> call) override { onOpen = std::move(call); }
    void SetGame(const std::string& newGame) override { game = newGame; }
    void ShowSettings();
    void Show();
    void Hide();
    void MakeRoom(); // for what a line leads to; the table still waits
    void GoBack();   // the back key: opens it, and closes it again
    // Where a match against somebody else ends meanwhile, the question goes with it.
    void AskFirst(const L10NString& title, const L10NString& question, std::function<void()> chosen);
    void HideWithoutAnimation() override;
    void ListOperations(OperationList& list) override;

private:
    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnDisabled() override;
    bool AskBeforeClosing();
    PoolMatch* Match();
    void Init();
    void ResizeBackground();
    void HoldTable(bool hold);
    bool LeadsElsewhere();
    void ShowGame();

    std::vector<Button> buttons;
    std::vector<SpecialButton> specialButtons;
    std::function<void()> onOpen;
    std::weak_ptr<std::function<void()>> asked; // what a yes does
    std::string game;
    Ref<PoolStarter> hall;
    bool isOpen = false, isHoldingTable = false;
};
