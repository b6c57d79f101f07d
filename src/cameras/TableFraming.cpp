/*
 * Works out how high, or how large, a camera above the table must be to show it beside the boards
 * and margins of the screen. Perspective finds a height, and OrthoNew starts from that height to
 * find a size, while OrthoOld reckons on its own. KeepClearOfControls may then enlarge the
 * finished framing. Nothing reaches a camera until ApplyTo.
 */
#include "cameras/TableFraming.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Widget.h"
#include "play/PoolMatchUI.h"
#include "table/BallTable.h"

#include <algorithm>
#include <tuple>

namespace {

const Quaternion lookingDown = Quaternion::Euler(90, 0, 0);

// Times the distance, this is half the height seen there; twice that is the whole height.
float HalfFieldTangent(float fov) { return std::tan(fov * 0.5f * degreesToRadians); }

// The part of the screen's height that the boards along its upper edge take.
float HeaderHeight(const PoolMatchUI& ui) {
    // Without boards or the camera that draws them nothing is taken off the height.
    if (!ui.header || !ui.uiCamera) return 0;
    const Box::Corners corners = ui.header->WorldCorners();
    return std::fabs(ui.uiCamera->WorldToViewport(corners[0]).y - ui.uiCamera->WorldToViewport(corners[1]).y);
}

// The shorter and the longer side, with a margin.
struct Sides {
    float shorter, longer;
    explicit Sides(const TableFraming::Subject& subject) {
        const Vector3 size = subject.table.tableSize() * (2.3f * subject.scale);
        std::tie(shorter, longer) = std::minmax(size.x, size.z);
    }
};

} // namespace

TableFraming TableFraming::Perspective(const Subject& subject, float fov) {
    const Rect view = subject.ui.activeCameraRect;
    const Sides sides(subject);
    const float tangent = HalfFieldTangent(fov);
    const float heightLeft = view.height - HeaderHeight(subject.ui) - 2 * subject.padding;
    const float widthLeft = view.width - 2 * subject.padding;
    // The height seen must exceed the table by as much as the view exceeds the room left. With a
    // view of 1, boards of 0.1 and padding of 0.05, 0.8 is left; a shorter side of 2 at 90 degrees
    // then needs 1 / 0.8 * 2 / 2 = 1.25.
    const float upright = view.height / heightLeft * sides.shorter / (2 * tangent);
    const float across =
        sides.longer * (view.height / widthLeft / Screen::Current().Aspect()) / (2 * tangent);
    return {.rot = lookingDown,
            .pos = {0, subject.ballY + std::max(upright, across), 0},
            .usePerspective = true,
            .fov = fov};
}

TableFraming TableFraming::OrthoNew(const Subject& subject, float fov) {
    TableFraming found = Perspective(subject, fov);
    const Sides sides(subject);
    // World height that the perspective view shows at the balls; it turns screen fractions into
    // world lengths below.
    const float seen = (found.pos.y - subject.ballY) * 2 * HalfFieldTangent(fov);
    const float margins = 2 * subject.padding;
    const Rect view = subject.ui.activeCameraRect;
    const float width = view.width * static_cast<float>(Screen::Current().Width());
    const float height = view.height * static_cast<float>(Screen::Current().Height());
    // An orthographic size is half the height seen, so the width's need is converted by height /
    // width. For the height, 2.5 seen, boards and margins of 0.2 and a shorter side of 2 give (2.5
    // * 0.2 * 0.5 + 2) * 0.5 = 1.125.
    found.orthoSize =
        std::max(height * ((margins * (width * seen / height) * 0.5f + sides.longer) * 0.5f) / width,
                 (seen * (HeaderHeight(subject.ui) + margins) * 0.5f + sides.shorter) * 0.5f);
    found.usePerspective = false;
    return found;
}

TableFraming TableFraming::OrthoOld(const Subject& subject, float size) {
    const Vector3 table = subject.table.tableSize();
    const Rect view = subject.ui.activeCameraRect;
    float header = 0;
    if (subject.ui.header) {
        const Box::Corners corners = subject.ui.header->WorldCorners();
        header = std::fabs(corners[0].y - corners[1].y);
    }
    return {.rot = lookingDown,
            .orthoSize = std::max(table.x * 2.2f / view.width * 0.5f / Screen::Current().Aspect(),
                                  (table.z * 2.2f + header) / view.height * 0.5f),
            .pos = {0, 10, header * 0.5f * size}};
}

void TableFraming::KeepClearOfControls(const Subject& subject) {
    const auto* power = dynamic_cast<const Component*>(subject.ui.cueStrength.Target());
    const Widget* control = power ? power->Get<Widget>() : nullptr;
    if (!control || !subject.ui.uiCamera) return;
    const Rect view = subject.ui.activeCameraRect;
    // Half a screen is seen from above only without controls, and has the room in which they stand.
    const Box* edges = view.width < 1 ? control->Above() : control;
    const Box::Corners corners = edges->WorldCorners();
    const auto fromMiddle = [&](const Vector3& corner) {
        return std::fabs(subject.ui.uiCamera->WorldToViewport(corner).x - view.x - view.width / 2);
    };
    // The edge nearer the middle counts, and is doubled because the table is centred and needs the
    // same room on both sides.
    const float room = 2 * std::min(fromMiddle(corners[0]), fromMiddle(corners[2])); // of the screen's width

    const float withRails = 2.3f * std::max(subject.table.tableSize().x, subject.table.tableSize().z);
    const float high = usePerspective ? 2 * (pos.y - subject.ballY) * HalfFieldTangent(fov) : 2 * orthoSize;
    // Width needed over width free. With 4 needed, a room of 0.6, a height of 2.5 over a full view
    // and an aspect of 2, 3 is free, so the view grows by 4 / 3.
    const float further = withRails / (room * high / view.height * Screen::Current().Aspect());
    const bool isLaidOut = room > view.width / 2; // not yet in a match's first frame
    if (!isLaidOut || further <= 1) return;
    // Only the distance to the balls is scaled, since the size seen grows with that and not with
    // the height above the origin.
    pos.y = subject.ballY + (pos.y - subject.ballY) * further;
    orthoSize *= further;
}

void TableFraming::ApplyTo(Camera& camera, float wider) const {
    if (usePerspective)
        camera.view.fieldOfView = fov;
    else
        camera.view.orthographicSize = orthoSize * wider;
    camera.view.isOrthographic = !usePerspective;
    camera.GetTransform().SetPose(pos, rot);
}
