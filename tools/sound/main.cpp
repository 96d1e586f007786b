#include "Workshop.h"

#include <algorithm>
#include <exception>
#include <iostream>

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "soundmaker <folder of songs> <output folder> [names of what to make; all without]\n";
        return 2;
    }
    try {
        std::vector<Job> jobs = AllJobs(arguments[1]);
        const std::vector<std::string> wanted(arguments + 3, arguments + count);
        for (const std::string& name : wanted)
            if (std::none_of(jobs.begin(), jobs.end(), [&](const Job& job) { return job.name == name; }))
                throw std::invalid_argument("no such sound: " + name);
        if (!wanted.empty())
            std::erase_if(jobs, [&](const Job& job) {
                return std::find(wanted.begin(), wanted.end(), job.name) == wanted.end();
            });
        for (const std::string& figures : RunJobs(jobs, arguments[2]))
            std::cout << figures;
    } catch (const std::exception& mistake) {
        std::cerr << mistake.what() << '\n';
        return 1;
    }
}
