#include "engine/video/FilmStill.h"

#include "engine/video/DecodedPicture.h"
#include "engine/video/FilmDecoder.h"

#include <stdexcept>

static Image ReadStill(const std::string& source, double seconds) {
    FilmDecoder film(source, seconds);
    while (film.error().empty())
        if (const Libav<AVFrame> picture = film.TakePicture(0, seconds, Patience::Wait))
            return ImageOf(*picture);
    throw std::runtime_error(source + ": " + film.error());
}

Task<Image> FilmStill(std::string source, double seconds) {
    co_await OnWorker();
    co_return ReadStill(source, seconds);
}
