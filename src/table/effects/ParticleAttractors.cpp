/*
 * Moves living particles towards a target in two ways. The first class remembers where each
 * particle was when its pull began and works out the position afresh from that; the second
 * remembers nothing and changes speed and position a little each frame.
 */
#include "table/effects/ParticleAttractors.h"

DESCRIBED(FromToParticleAttractor)
DESCRIBED(LifetimeParticleAttractor)

void FromToParticleAttractor::OnFrame(float seconds) {
    auto* system = Get<ParticleSystem>();
    if (!system || !target) return;
    // Particles keep their order and new ones come last, so the two lists run side by side.
    size_t known = 0;
    std::vector<Particle>& particles = system->particles;
    for (size_t i = 0; i < particles.size(); i++) {
        Particle& particle = particles[i];
        // Passes over the entries of particles that have died.
        while (known < pulls.size() && pulls[known].id < particle.id)
            known++;
        Pull pull{particle.id, particle.remainingLifetime, particle.position, particle.position};
        if (known < pulls.size() && pulls[known].id == particle.id) pull = pulls[known++];
        Draw(particle, pull, seconds);
        // Writing into the list being read works because survivors only move forward: the entry
        // read for particle i was at i or later.
        if (i < pulls.size())
            pulls[i] = pull;
        else
            pulls.push_back(pull);
    }
    pulls.resize(particles.size());
}

void FromToParticleAttractor::Draw(Particle& particle, Pull& pull, float seconds) const {
    // Until its time comes the entry is renewed each frame, so the pull starts from the last free
    // position. With a life of 2 and a limit of 0.5 that is at about 1 left; at 0.9 left the part
    // is then 0.1.
    if (particle.remainingLifetime >= minLifetimeWhenStartActing * particle.startLifetime) {
        pull = {particle.id, particle.remainingLifetime, particle.position, particle.position};
        return;
    }
    // The particle's own position is overwritten below, so its free flight is added up here.
    pull.realParticlePosition += particle.velocity * seconds;
    float part = InverseLerp(pull.startPositionLifetime, 0, particle.remainingLifetime);
    if (part > 0 && useEaseCurve) part = easeCurve(part);
    const Vector3 from = useOffsetFromRealPosition ? pull.realParticlePosition : pull.startPosition;
    particle.position = LerpUnclamped(from, target->transform.Position(), part);
}

void LifetimeParticleAttractor::OnFrame(float seconds) {
    auto* system = Get<ParticleSystem>();
    if (!system || !target) return;
    const Vector3 goal = target->transform.Position();
    for (Particle& particle : system->particles) {
        const float begin = minLifetimeWhenStartActing * particle.startLifetime;
        if (particle.remainingLifetime > begin) continue;
        const float age = InverseLerp(begin, 0, particle.remainingLifetime);
        // A curve goes before plain age, and with neither the factor is 1.
        const float bySpeed = useCurveForSpeed ? curveForSpeed(age) : useRemainingTime ? age : 1;
        const float byPosition = useCurveForPosition ? curveForPosition(age) : useRemainingTime ? age : 1;
        const float brake = useRemainingTime ? bySpeed : velocitySpeed * bySpeed * seconds;
        // At speed 5 a frame of 0.02 covers a tenth of the way still left. By age alone the factor
        // is used as it is, and 1 lands on the goal.
        const float pull = useRemainingTime ? byPosition : speed * byPosition * seconds;
        particle.velocity *= 1 - brake;
        particle.position += (goal - particle.position) * pull;
    }
}
