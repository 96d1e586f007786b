#include "engine/audio/TimeStretch.h"

#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>

static constexpr std::size_t pieceLength = AudioMixer::sampleRate / 20;
static constexpr std::size_t blendLength = AudioMixer::sampleRate / 100;
static constexpr std::size_t searchLength = AudioMixer::sampleRate / 66;

std::size_t TimeStretch::Read(float* samples, std::size_t count, double speed, const FetchSamples& fetch) {
    std::size_t done = 0;
    while (done < count) {
        if (piecePosition_ == piece_.size() / 2 && !MakePiece(speed, fetch))
            break;
        const std::size_t taken = std::min(count - done, piece_.size() / 2 - piecePosition_);
        std::copy_n(piece_.data() + piecePosition_ * 2, taken * 2, samples + done * 2);
        piecePosition_ += taken;
        done += taken;
    }
    return done;
}

double TimeStretch::heldSamples() const {
    return double(input_.size() / 2) - inputPosition_ + double(piece_.size() / 2 - piecePosition_) * speed_;
}

bool TimeStretch::MakePiece(double speed, const FetchSamples& fetch) {
    const auto dropped = std::size_t(inputPosition_);
    if (!FillInput(dropped + searchLength + pieceLength, fetch))
        return false;
    input_.erase(input_.begin(), input_.begin() + std::ptrdiff_t(dropped * 2));
    inputPosition_ -= double(dropped);

    const float* source = input_.data() + (lastEnd_.empty() ? 0 : FindBestJoint()) * 2;
    piece_.assign(source, source + (pieceLength - blendLength) * 2);
    for (std::size_t i = 0; i < lastEnd_.size(); ++i) {
        const float share = float(i / 2) / blendLength;
        piece_[i] = piece_[i] * share + lastEnd_[i] * (1 - share);
    }
    lastEnd_.assign(source + (pieceLength - blendLength) * 2, source + pieceLength * 2);

    piecePosition_ = 0;
    inputPosition_ += double(pieceLength - blendLength) * speed;
    speed_ = speed;
    return true;
}

bool TimeStretch::FillInput(std::size_t count, const FetchSamples& fetch) {
    const std::size_t present = input_.size() / 2;
    if (present >= count)
        return true;
    input_.resize(count * 2);
    const std::size_t fetched = fetch(input_.data() + present * 2, count - present);
    input_.resize((present + fetched) * 2);
    return present + fetched == count;
}

// Coarse-to-fine search for the highest correlation.
std::size_t TimeStretch::FindBestJoint() const {
    static constexpr std::size_t roughStep = 6;
    std::size_t best = 0;
    double bestLikeness = Likeness(0);
    const auto tryPlaces = [&](std::size_t first, std::size_t last, std::size_t step) {
        for (std::size_t index = first; index <= last; index += step)
            if (const double likeness = Likeness(index); likeness > bestLikeness) {
                best = index;
                bestLikeness = likeness;
            }
    };
    tryPlaces(roughStep, searchLength, roughStep);
    tryPlaces(best - std::min(best, roughStep), std::min(best + roughStep, searchLength), 1);
    return best;
}

double TimeStretch::Likeness(std::size_t index) const {
    const float* samples = input_.data() + index * 2;
    float product = 0;
    float energy = 1e-9f;
    for (std::size_t i = 0; i < lastEnd_.size(); ++i) {
        product += samples[i] * lastEnd_[i];
        energy += samples[i] * samples[i];
    }
    return product / std::sqrt(energy);
}
