#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// For developers: a match that writes down how its player aims, and the way to watch the last one of these.
class AimRecordings : public Component {
public:
    FIELDS(AimRecordings, Component)

    void ListOperations(OperationList& list) override;
    void RecordAim();
    void PlayBack();
};
