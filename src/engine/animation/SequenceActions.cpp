#include "engine/animation/SequenceActions.h"

#include "engine/widgets/Label.h"

DESCRIBED(KoruTweenPositionObjects)
DESCRIBED(TweenPosition)
DESCRIBED(KoruActionMatchPositionEvent)
DESCRIBED(KoruActionSetTextEvent)
DESCRIBED(AnimateFields)
DESCRIBED(CallOperation)

void KoruTweenPositionObjects::OnProgress(float t) {
    if (!toTrans) return;
    const Vector3 from = fromTrans ? fromTrans->transform.Position() : origin;
    GetTransform().SetPosition(LerpUnclamped(from, toTrans->transform.Position(), Ease(easing, 0, 1, t)));
}

void TweenPosition::OnBegin() {
    for (const std::string& name : {from, to})
        if (auto* variable = GetSequence().variables.GetVariable<KoruVPosition>(name))
            variable->value.currentPosition = GetTransform().Position();
}

void TweenPosition::OnProgress(float t) {
    KoruVariableStore& variables = GetSequence().variables;
    const auto *start = variables.GetVariable<KoruVPosition>(from),
               *end = variables.GetVariable<KoruVPosition>(to);
    if (!start || !end) return;
    GetTransform().SetPosition(
        LerpUnclamped(start->value.InWorld(Owner()), end->value.InWorld(Owner()), Ease(easing, 0, 1, t)));
}

void KoruActionMatchPositionEvent::OnBegin() {
    if (match) GetTransform().SetPosition(match->transform.Position());
}

void KoruActionSetTextEvent::OnBegin() {
    Label* target = label ? label.Get() : Get<Label>();
    const auto* given = variable.empty() ? nullptr : GetSequence().variables.GetVariable<KoruVText>(variable);
    if (target) target->SetText(given ? given->value : text);
}
