#pragma once

#include "home/UserReports.h"
#include "home/flows/HomeFlow.h"

// Starts what goes on for the whole run, when the home scene is entered for the first time.
class FirstStartFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    void StartServices();     // what the first screen needs
    void StartMeasurements(); // what can wait until there is something to be seen

private:
    UserReports userReports_;
};
