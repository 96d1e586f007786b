// Writes pictures for the training of the ball network.
#include "SceneMaker.h"

#include <cstdio>
#include <exception>
#include <fstream>
#include <thread>

int main(int argc, char** argv) {
    if (argc < 4) {
        std::fprintf(stderr, "usage: ballscenes OUT COUNT PHOTO...   writes OUT.pictures and OUT.balls\n");
        return 2;
    }
    try {
        std::string out = argv[1];
        std::vector<Scene> scenes(std::stoul(argv[2]));
        std::vector<std::thread> workers;
        size_t workerCount = std::max(1, cv::getNumberOfCPUs());
        const SceneMaker maker({argv + 3, argv + argc});
        for (size_t worker = 0; worker < workerCount; ++worker) {
            workers.emplace_back([&, worker, own = maker]() mutable {
                for (size_t i = worker; i < scenes.size(); i += workerCount)
                    scenes[i] = own.Make(static_cast<unsigned>(i));
            });
        }
        for (std::thread& worker : workers)
            worker.join();

        std::ofstream pictures(out + ".pictures", std::ios::binary), balls(out + ".balls");
        for (const Scene& scene : scenes) {
            pictures.write(reinterpret_cast<const char*>(scene.picture.data),
                static_cast<std::streamsize>(scene.picture.total() * scene.picture.elemSize()));
            balls << scene.ball.x << ' ' << scene.ball.y << ' ' << scene.ballSize << ' ' << scene.visiblePart
                  << '\n';
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "ballscenes: %s\n", error.what());
        return 1;
    }
}
