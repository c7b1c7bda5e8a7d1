#include "engine/render/ParticleEmitter.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/render/LookPainter.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float RadiansPerDegree = std::numbers::pi_v<float> / 180;
constexpr std::size_t MostParticles = 2000; // of one emitter

struct ParticleState {
    std::vector<Ref<ParticleEmitter>> emitters;
};

float Pick(const Vector2& range)
{
    return range.x == range.y ? range.x : Random::Decimal(range.x, range.y);
}

Vector2 Turned(float degrees)
{
    return { std::cos(degrees * RadiansPerDegree), std::sin(degrees * RadiansPerDegree) };
}

/// A length of 1 in the space, seen from outside.
float ScaleOf(const Affine& place)
{
    return std::sqrt(std::abs(place.xx * place.yy - place.xy * place.yx));
}

/// A frame is drawn anew for whatever moves in it, so what nobody can see stays out.
bool IsOnScreen(std::span<const Vertex> corners, Vector2 screen)
{
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vertex::x);
    const auto [low, high] = std::ranges::minmax(corners, {}, &Vertex::y);
    return right.x >= 0 && left.x <= screen.x && high.y >= 0 && low.y <= screen.y;
}

} // namespace

void ParticleEmitter::Describe(Type<ParticleEmitter>& type)
{
    type.Base<WorldGraphic>();
    type.Field("sprite", &ParticleEmitter::sprite);
    type.Field("rate", &ParticleEmitter::rate);
    type.Field("burst", &ParticleEmitter::burst);
    type.Field("duration", &ParticleEmitter::duration);
    type.Field("looping", &ParticleEmitter::looping);
    type.Field("playsAtOnce", &ParticleEmitter::playsAtOnce);
    type.Field("prewarm", &ParticleEmitter::prewarm);
    type.Field("lifetime", &ParticleEmitter::lifetime);
    type.Field("lifetimeFactor", &ParticleEmitter::lifetimeFactor);
    type.Field("speed", &ParticleEmitter::speed);
    type.Field("direction", &ParticleEmitter::direction);
    type.Field("spread", &ParticleEmitter::spread);
    type.Field("gravity", &ParticleEmitter::gravity);
    type.Field("size", &ParticleEmitter::size);
    type.Field("angle", &ParticleEmitter::angle);
    type.Field("spin", &ParticleEmitter::spin);
    type.Field("startColor", &ParticleEmitter::startColor);
    type.Field("sizeOverLife", &ParticleEmitter::sizeOverLife);
    type.Field("colorOverLife", &ParticleEmitter::colorOverLife);
    type.Field("shape", &ParticleEmitter::shape);
    type.Field("shapeSize", &ParticleEmitter::shapeSize);
    type.Field("leavesBehind", &ParticleEmitter::leavesBehind);
    type.Operation("Play", &ParticleEmitter::Play);
    type.Operation("Stop", &ParticleEmitter::Stop);
}

void ParticleEmitter::OnEnable()
{
    if (RectTransform::Of(&GetObject())) {
        DrawingOrder::MarkChanged();
    } else {
        WorldGraphic::OnEnable();
    }
    PerRun<ParticleState>().emitters.emplace_back(this);
    particles.clear();
    isPlaying = false;
    if (playsAtOnce) {
        Play();
    }
}

void ParticleEmitter::OnDisable()
{
    if (RectTransform::Of(&GetObject())) {
        DrawingOrder::MarkChanged();
    }
    WorldGraphic::OnDisable();
    std::erase_if(PerRun<ParticleState>().emitters,
        [this](const Ref<ParticleEmitter>& emitter) { return !emitter || emitter == this; });
}

void ParticleEmitter::Play()
{
    isPlaying = true;
    isFresh = true;
}

void ParticleEmitter::Stop()
{
    isPlaying = false;
}

void ParticleEmitter::Begin()
{
    isFresh = false;
    played = 0;
    owed = 0;
    lastPlace = GetTransform().LocalToWorld().Flat();
    Emit(burst, 0);
    if (prewarm && looping) {
        constexpr float Step = 1.0f / 20, Longest = 60;
        for (float passed = 0; passed < std::min(lifetime.y * lifetimeFactor, Longest); passed += Step) {
            Advance(Step);
        }
    }
}

void ParticleEmitter::AdvanceAll()
{
    const float seconds = Clock::Step();
    for (const Ref<ParticleEmitter>& emitter : PerRun<ParticleState>().emitters) {
        if (emitter->isPlaying && emitter->isFresh) {
            emitter->Begin();
        } else {
            emitter->Advance(seconds);
        }
    }
}

void ParticleEmitter::Advance(float seconds)
{
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity += gravity * (particle.scale * seconds);
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (!isPlaying) {
        return;
    }
    played += seconds;
    owed += std::min(std::max(0.0f, rate * seconds), static_cast<float>(MostParticles));
    Emit(static_cast<int>(owed), seconds);
    owed -= std::floor(owed);
    lastPlace = GetTransform().LocalToWorld().Flat();
    if (played >= duration) {
        if (looping && duration > 0) {
            played = std::fmod(played, duration);
            Emit(burst, 0);
        } else {
            isPlaying = looping;
        }
    }
}

void ParticleEmitter::Emit(int count, float seconds)
{
    const Affine now = GetTransform().LocalToWorld().Flat();
    for (int i = 0; i < count && particles.size() < MostParticles; ++i) {
        // An emitter that flies fast leaves an even trail, not a heap for every frame.
        const float part = static_cast<float>(i + 1) / static_cast<float>(count);
        Affine place = leavesBehind ? now : Affine();
        if (leavesBehind && seconds > 0) {
            place.tx = lastPlace.tx + (now.tx - lastPlace.tx) * part;
            place.ty = lastPlace.ty + (now.ty - lastPlace.ty) * part;
        }
        particles.push_back(MakeParticle(place));
        particles.back().age = seconds * (1 - part);
    }
}

ParticleEmitter::Particle ParticleEmitter::MakeParticle(const Affine& place) const
{
    Vector2 start;
    if (shape == Shape::Box) {
        start = { Random::Decimal(-0.5f, 0.5f), Random::Decimal(-0.5f, 0.5f) };
    } else if (shape == Shape::Circle) {
        start = Turned(Random::Decimal(0, 360)) * (std::sqrt(Random::Decimal(0, 1)) / 2);
    }
    const Vector2 way = Turned(direction + Random::Decimal(-spread / 2, spread / 2)) * Pick(speed);
    Particle particle;
    particle.position = place.Apply(start * shapeSize);
    particle.velocity = place.Apply(way) - place.Apply({});
    particle.lifetime = Pick(lifetime) * lifetimeFactor;
    particle.scale = ScaleOf(place);
    particle.size = Pick(size) * particle.scale;
    particle.angle = Pick(angle);
    particle.spin = Pick(spin);
    particle.color = startColor;
    return particle;
}

void ParticleEmitter::Draw(const Affine& worldToScreen, float alpha)
{
    if (particles.empty() || !sprite || !sprite->GetTexture()) {
        return;
    }
    const Affine own = worldToScreen * GetTransform().LocalToWorld().Flat();
    const Affine toScreen = leavesBehind ? worldToScreen : own;
    const Rect& uv = sprite->Uv();
    const float longerSide = std::max({ sprite->Area().width, sprite->Area().height, 1.0f });
    const Vector2 shapeOfSprite = sprite->Area().Size() / longerSide, screen = Screen::Size();
    corners.clear();
    for (const Particle& particle : particles) {
        const float life = std::min(particle.age / particle.lifetime, 1.0f);
        const float factor = sizeOverLife.keys.empty() ? 1 : std::max(sizeOverLife.At(life), 0.0f);
        const Vector2 half = shapeOfSprite * (particle.size * factor / 2), along = Turned(particle.angle);
        const Vector2 right = along * half.x, up = Vector2 { -along.y, along.x } * half.y;
        Color color = particle.color * colorOverLife.At(life);
        color.a *= alpha;
        const Vector2 places[] = { particle.position - right - up, particle.position - right + up,
            particle.position + right + up, particle.position + right - up };
        Vertex corner;
        corner.SetColor(color);
        for (int i = 0; i < 4; ++i) {
            const Vector2 pixel = toScreen.Apply(places[i]);
            corner.x = pixel.x;
            corner.y = pixel.y;
            corner.u = i < 2 ? uv.x : uv.Right();
            corner.v = i == 0 || i == 3 ? uv.Top() : uv.y;
            corners.push_back(corner);
        }
        if (!IsOnScreen(std::span(corners).last(4), screen)) {
            corners.resize(corners.size() - 4);
        }
    }
    LookPainter::Quads(GetLook(), sprite->GetTexture(), corners, own);
}

} // namespace engine
