#pragma once

#include "cues/CueParts.h"
#include "cues/SpreadDefinition.h"

// What a cue is worth in play. The person's is worked out afresh at every read, from the cue's level with
// training, chalk, deck cards and wear; those of computer and remote players are the level's own values.
class PoolCueProperties {
public:
    PoolCueProperties() = default;
    explicit PoolCueProperties(bool useExtraStats) : useExtraStats(useExtraStats) {}
    PoolCueProperties(const PoolCueDefinition* cue, int level, bool useExtraStats)
        : cue(cue), level(level), useExtraStats(useExtraStats) {}
    explicit PoolCueProperties(LevelPartsCollection parts);
    virtual ~PoolCueProperties() = default;

    const PoolCueDefinition* cue = nullptr; // needed for everything below
    int level = 0;
    bool useExtraStats = false;           // the person's
    float statsExtra = 0;                 // more of every stat, in this match
    LevelPartsCollection partsCollection; // of a cue that is put together; they then say everything

    const std::string& cueName() const { return cue->cueName; }
    const PoolCueParams* currentParams() const; // none for a cue without levels
    virtual DisplayPropertiesForParam GetDisplayProperties(CuProperty property) const;

    float spin() const;
    float spinStats() const;
    FloatRange speedRange() const; // metres per second, from the softest strike to the hardest
    FloatRange breakSpeedRange() const;
    float GetSpeedForPower(float power, bool isBreak) const; // power from 0 to 1
    float addedTime() const;                                 // for a shot

    float aimLineLength() const;
    float aimLineLengthSeparate3D() const;
    float aimLineLengthSeparate2D() const;
    float maxAimDistance() const;
    float normalizedMaxAimDistanceQuality() const; // against the best there is
    float BackLineLength() const;
    float GetAimLineLength(float normDistance) const;

    // Power against the strongest cue there is: a weak one never fills the bar.
    float GetVisualNormalizedPower(float normPower, bool isBreak) const;
    float GetVisualNormalizedPower(float currentCueSpeed, float normPower) const;

    // How far the lines of the aim fan out.
    bool canUseShear() const;
    SpreadDefinition::SpreadSettings GetSpreadSettings(float length, float dot,
                                                       ControllerType controllerType) const;

private:
    bool HasParts() const { return !partsCollection.list.empty(); }
    float Value(CuProperty property, float ofCueWithoutLevels) const;
};
