#include "display/pockets/PocketNomination.h"

#include "display/TableMarker.h"
#include "engine/core/Operations.h"
#include "engine/render/Camera.h"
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
    Vector3 point = TableMarker::ScreenPoint(*camera, pocket->GetTransform().Position());
    point.y += static_cast<float>(overPocketY);
    GetTransform().SetLocalPosition(TableMarker::LocalPoint(*this, point));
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
