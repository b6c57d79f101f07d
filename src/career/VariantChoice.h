#pragma once

#include "engine/data/Fields.h"
#include "foundation/core/Singleton.h"
#include "foundation/requests/HttpTransport.h"

#include <memory>
#include <string>
#include <vector>

// How often the variants of each level are drawn, and the options of each of their sets.
struct VariantWeights {
    struct OptionSet {
        std::vector<float> weights;
        FIELDS(OptionSet, NoBase, weights)
    };
    struct Level {
        std::vector<float> variants;
        std::vector<OptionSet> options;
        FIELDS(Level, NoBase, variants, options)
    };
    int version = 0;
    std::vector<Level> levels;
    FIELDS(VariantWeights, NoBase, version, levels)
};

// Draws them. Whoever runs the game learns from how levels went and may send other weights; until then all
// are alike.
class VariantChoice : public Singleton<VariantChoice> {
public:
    VariantChoice();
    int DrawVariant(int level, int count) const;
    int DrawOption(int level, int set, int count) const;

    void Refresh(const std::string& address); // asks there, at most once a day
    void Update();                            // once per frame, until the answer is there
    void Take(const std::string& json);       // if it is newer

private:
    VariantWeights weights;
    std::shared_ptr<HttpTransfer> request;
    bool hasAsked = false;
};
