#pragma once

#include "foundation/core/BehaviourSingleton.h"
#include "foundation/core/Singleton.h"

class AimingPressureConfig;
class OnlineEvents;
class PlayerCareerStages;

// Things that rooms on several floors share and none of them owns. The rooms that know how say how they are
// made; what nobody makes stays empty.
class GlobalFactory : public SingletonInit<GlobalFactory> {
public:
    struct Makers {
        std::function<PlayerCareerStages*()> tournamentStages;
        std::function<std::shared_ptr<OnlineEvents>()> onlineEvents;
        std::function<AimingPressureConfig*()> aimingPressureConfig;
    };
    static Makers& makers(); // filled before the game starts

    PlayerCareerStages* tournamentStages = nullptr;
    std::shared_ptr<OnlineEvents> onlineEvents, onlineEventsTest; // the same
    AimingPressureConfig* aimingPressureConfig = nullptr;

    // A component on a new object of its own that outlives the scene. Looks for no other one.
    template<class T> static T& CreateBehaviourSingleton() {
        SceneObject& object = Application::Current().scene.Make(TypeName(typeid(T)));
        DestroyUtil::DontDestroyOnLoad(&object);
        return object.Add<T>();
    }

    void Init() override;
};
