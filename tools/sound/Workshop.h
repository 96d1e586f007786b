#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// One job makes one effect, or one song with its layers and its beat list, and returns a line of figures for
// each file.
struct Job {
    std::string name;
    std::string source; // the file of its recipe or song, without folder and ending
    std::function<std::string(const std::filesystem::path& output)> make;
};

std::vector<Job> AllJobs(const std::filesystem::path& songs);

// Runs the jobs on all processor cores and returns their figures in the order of the jobs.
std::vector<std::string> RunJobs(const std::vector<Job>& jobs, const std::filesystem::path& output);
