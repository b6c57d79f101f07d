#pragma once

#include "base/Vector.h"
#include "engine/core/Component.h"
#include "engine/core/PerGame.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"

#include <vector>

// The fingers on one widget, frame by frame: those that came down on it, wherever they went since. Components
// that steer with fingers poll it in their frame step. Positions are screen points in pixels.
class InputControl : public Component, public PointerListener {
public:
    struct Touch {
        Vector3 pos;
        int id = -1;         // -1 is the mouse, and the answer when there is no such touch
        bool isDown = false; // went down in this frame
        bool isUp = false;   // was lifted in this frame

        bool WentDown() const { return isDown && !isUp; }
    };

    struct InputControlData {
        bool buttonDown = false, buttonUp = false; // a press began, or ended, in this frame
        bool mouseButton = false;                  // one is held
        float wheel = 0;                           // turned over the widget in this frame, up is positive
        std::vector<Touch> touches;                // what happened in this frame, in order
        std::vector<Touch> trackedTouches;         // from the press to the end of the frame of the release

        // A touch that is not tracked reads as lifted.
        Touch GetTouch(int id) const;
        Touch firstDownTouch() const;
        Touch FirstDownTouchWithIdFirrentThan(int id) const;
        bool IsTrackedTouchDownWithIdDifferentThan(int id) const;
        bool isTrackedTouchDown() const;
        void ClearTrackedTouches() { trackedTouches.clear(); }

        static int GetTouchIndex(int id, const std::vector<Touch>& list); // -1 when there is none
        static int GetOrCreateTouchIndex(int id, std::vector<Touch>& list);
        void EndFrame();
    };

    bool trackTouchesOutsideCollider = false;
    FIELDS(InputControl, Component, trackTouchesOutsideCollider)

    InputControlData myControlData;
    InputControlData myAllTouchesControllData; // of the whole screen, when it is asked for

    // Of the widget that was active last; without any, nothing is ever touched.
    static InputControlData& controlData();

protected:
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float wheel) override { myControlData.wheel += wheel; }
    void OnEnabled() override;
    void OnDisabled() override { myControlData = {}; } // it hears no release any more
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    int StepOrder() const override { return -100; } // before all who poll

private:
    void FollowFingers();
    void UpdateAllTouches();

    static inline PerGame<Ref<InputControl>> latest;
};
