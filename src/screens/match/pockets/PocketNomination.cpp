#include "screens/match/pockets/PocketNomination.h"

#include "engine/core/Operations.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "table/BallTable.h"
#include "ui/tools/UITools.h"

DESCRIBED(PocketNominationButton)
DESCRIBED(PocketNomination)

void PocketNominationButton::Init(PocketDefinition& newPocket, PocketNomination& panel) {
    pocket = &newPocket;
    pocketNomination = &panel;
}

void PocketNominationButton::Nominate() {
    if (pocket) pocketNomination->Nominate(*pocket);
}

void PocketNominationButton::ListOperations(OperationList& list) {
    list.Add("Nominate", &PocketNominationButton::Nominate);
}

void PocketNominationButton::OnLateFrame(float) {
    const Camera* camera = Camera::Main();
    if (!pocket || !camera) return;
    const Vector3 point = camera->WorldToScreen(pocket->GetTransform().Position());
    const int width = Screen::Current().Width(), height = Screen::Current().Height();
    const float unit = InterfaceRoot::UnitsPerPixel();
    GetTransform().SetLocalPosition({(point.x - static_cast<float>(width / 2)) * unit,
                                     (point.y - static_cast<float>(height / 2 - overPocketY)) * unit, 0});
}

void PocketNomination::Show(const std::vector<TablePocket>& pockets) {
    UITools::SetActive(nominatedPocketDisplay, false);
    Owner().SetActive(true);
    listElementPool.ClearAndInit(true);
    for (const TablePocket& pocket : pockets)
        listElementPool.NextElement<PocketNominationButton>()->Init(*pocket.definition, *this);
}

void PocketNomination::Nominate(PocketDefinition& pocket) {
    UITools::SetActive(listElementPool.UsedObjects(), false);
    nominatedPocketDisplay->Init(pocket, *this);
    UITools::SetActive(nominatedPocketDisplay, true);
}
