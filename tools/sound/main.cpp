#include "Effects.h"
#include "Workshop.h"

#include <algorithm>
#include <exception>
#include <iostream>

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "soundmaker <folder of songs> <output folder> [sounds or recipe files; else all]\n";
        return 2;
    }
    try {
        std::vector<Job> jobs = AllJobs(arguments[1]);
        const std::vector<std::string> wanted(arguments + 3, arguments + count);
        const auto isWanted = [&](const Job& job) {
            return std::ranges::count(wanted, job.name) > 0 || std::ranges::count(wanted, job.source) > 0;
        };
        for (const std::string& name : wanted)
            if (!AllEffects().contains(name) && std::ranges::count(jobs, name, &Job::name) == 0)
                throw std::invalid_argument("no such sound: " + name);
        if (!wanted.empty())
            std::erase_if(jobs, std::not_fn(isWanted));
        for (const std::string& figures : RunJobs(jobs, arguments[2]))
            std::cout << figures;
    } catch (const std::exception& mistake) {
        std::cerr << mistake.what() << '\n';
        return 1;
    }
}
