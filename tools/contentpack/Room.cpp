#include "Room.h"

#include "Synth.h"

#include <array>
#include <cmath>

namespace contentpack {

namespace {

/// A delay that feeds itself, losing some of its brightness each time.
class Echo {
public:
    Echo(double seconds, double fadeTime) : line(static_cast<std::size_t>(seconds * SampleRate))
    {
        feedback = static_cast<float>(std::pow(10, -3 * seconds / fadeTime));
    }
    float Step(float in)
    {
        const float out = line[place];
        soft += 0.65f * (out - soft);
        line[place] = in + soft * feedback;
        place = (place + 1) % line.size();
        return out;
    }

private:
    std::vector<float> line;
    std::size_t place = 0;
    float feedback, soft = 0;
};

/// Blurs a sound in time and leaves its colour alone.
class Blur {
public:
    explicit Blur(double seconds) : line(static_cast<std::size_t>(seconds * SampleRate)) { }
    float Step(float in)
    {
        const float old = line[place];
        line[place] = in + old * 0.5f;
        place = (place + 1) % line.size();
        return old - in * 0.5f;
    }

private:
    std::vector<float> line;
    std::size_t place = 0;
};

/// One ear. The delays share no divisor, so that no pitch stands out; the other ear's
/// are a little longer.
class Ear {
public:
    Ear(double size, double stretch)
    {
        const double fadeTime = 0.3 + 2.2 * size;
        for (const double seconds : { 0.0253, 0.0269, 0.0290, 0.0307, 0.0322, 0.0338, 0.0353, 0.0367 }) {
            echoes.emplace_back(seconds * (0.6 + 0.6 * size) * stretch, fadeTime);
        }
        for (const double seconds : { 0.0126, 0.0100, 0.0077, 0.0051 }) {
            blurs.emplace_back(seconds * stretch);
        }
    }
    float Step(float in)
    {
        float sum = 0;
        for (Echo& echo : echoes) {
            sum += echo.Step(in * 0.12f);
        }
        for (Blur& blur : blurs) {
            sum = blur.Step(sum);
        }
        return sum;
    }

private:
    std::vector<Echo> echoes;
    std::vector<Blur> blurs;
};

void AddRoom(std::vector<float>& samples, double size, double stretch, bool isLoop)
{
    Ear ear(size, stretch);
    if (isLoop) {
        for (const float sample : samples) { // a first round, so that the second begins with its tail
            ear.Step(sample);
        }
    } else {
        samples.resize(samples.size() + static_cast<std::size_t>((0.5 + 2.5 * size) * SampleRate));
    }
    for (float& sample : samples) {
        sample = ear.Step(sample);
    }
}

} // namespace

void AddRoom(std::vector<float>& left, std::vector<float>& right, double size, bool isLoop)
{
    if (!left.empty()) {
        AddRoom(left, size, 1, isLoop);
        AddRoom(right, size, 1.021, isLoop);
    }
}

} // namespace contentpack
