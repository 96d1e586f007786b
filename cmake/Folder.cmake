# add_folder(NAME DEPENDENCY...): the library of a top folder, and a test program NAME-tests with all
# of its *_test.cpp. A folder that does not exist yet is passed over.
function(add_folder name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${name}/*.cpp)
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "(_test|/main)\\.cpp$")
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")

  foreach(busy ${BUSY_SOURCES})
    set(matching ${sources})
    list(FILTER matching INCLUDE REGEX ${PROJECT_SOURCE_DIR}/${busy})
    set_source_files_properties(${matching} PROPERTIES SKIP_PRECOMPILE_HEADERS ON
      COMPILE_OPTIONS "-O2;-include;${PROJECT_SOURCE_DIR}/cmake/Precompiled.h")
  endforeach()

  set(dependencies precompiled)
  foreach(dependency ${ARGN})
    if(TARGET ${dependency})
      list(APPEND dependencies ${dependency})
    endif()
  endforeach()

  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC ${dependencies})
    target_precompile_headers(${name} REUSE_FROM precompiled)
    set(dependencies ${name})
  endif()

  if(tests)
    add_executable(${name}-tests ${tests})
    target_link_libraries(${name}-tests ${dependencies} precompiled-tests)
    target_precompile_headers(${name}-tests REUSE_FROM precompiled-tests)
    gtest_discover_tests(${name}-tests
      TEST_PREFIX ${name}/
      DISCOVERY_MODE PRE_TEST
      WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      PROPERTIES TIMEOUT 300)
  endif()
endfunction()

# add_program(NAME SOURCE FOLDER): the application itself.
function(add_program name source folder)
  if(EXISTS ${PROJECT_SOURCE_DIR}/${source})
    add_executable(${name} ${source})
    target_link_libraries(${name} ${folder})
    target_precompile_headers(${name} REUSE_FROM precompiled)
  endif()
endfunction()

# add_benchmarks(FOLDER DEPENDENCY...): one program with all benchmarks, built only when asked for.
function(add_benchmarks folder)
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  if(sources)
    add_executable(benchmarks EXCLUDE_FROM_ALL ${sources})
    target_link_libraries(benchmarks ${ARGN} benchmark::benchmark_main)
    target_precompile_headers(benchmarks REUSE_FROM precompiled)
  endif()
endfunction()
