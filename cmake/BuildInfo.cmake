# Writes down what the application knows of its own build, beside it. Runs whenever the application is linked, too.
string(TIMESTAMP BUILD_TIME "%Y-%m-%dT%H:%M:%SZ" UTC)
configure_file(${CMAKE_CURRENT_LIST_DIR}/BuildInfo.json.in BuildInfo.json)
