# compile_by_folder(TARGET): a unity build in which the files of each folder are compiled as one. That pays for
# many small files with the same large headers; names that are local to a file must differ within its folder.
function(compile_by_folder target)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  get_target_property(sources ${target} SOURCES)
  foreach(source ${sources})
    get_filename_component(folder ${source} DIRECTORY)
    string(MAKE_C_IDENTIFIER ${folder} group)
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${group})
  endforeach()
endfunction()

# add_library_of(NAME SOURCES PRECOMPILED DEPENDENCY...): without sources, it only hands on its dependencies.
function(add_library_of name sources precompiled)
  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC ${precompiled} ${ARGN})
    target_precompile_headers(${name} REUSE_FROM ${precompiled})
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${precompiled} ${ARGN})
  endif()
endfunction()

# add_test_shards(PROGRAM FOLDER COUNT): starting a sanitized program takes longer than most tests do, so each
# process runs a share of the program's tests. GTEST_FILTER picks among them.
function(add_test_shards program folder count)
  foreach(shard RANGE 1 ${count})
    math(EXPR index "${shard} - 1")
    add_test(NAME ${folder}:${shard} COMMAND ${program} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${folder}:${shard} PROPERTIES
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${count};GTEST_SHARD_INDEX=${index}" TIMEOUT 3000)
  endforeach()
endfunction()

# add_folder(FOLDER DEPENDENCY...): its targets are named after its path. For games/drills these are the library
# games-drills, the library games-drills-testing of what lies in folders named testing/, and the program
# games-drills-tests of all *_test.cpp. A folder within it that was added before is left out.
function(add_folder folder)
  string(REPLACE "/" "-" name ${folder})
  string(REPLACE "/" "-" dependencies "${ARGN}")
  list(TRANSFORM dependencies APPEND -testing OUTPUT_VARIABLE testing_dependencies)

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${folder}/*.cpp)
  get_property(earlier_folders GLOBAL PROPERTY FOLDERS)
  foreach(earlier ${earlier_folders})
    list(FILTER sources EXCLUDE REGEX ^${earlier}/)
  endforeach()
  set_property(GLOBAL APPEND PROPERTY FOLDERS ${folder})

  set(tests ${sources})
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "(_test|/main)\\.cpp$")
  set(testing ${sources})
  list(FILTER testing INCLUDE REGEX /testing/)
  list(FILTER sources EXCLUDE REGEX /testing/)

  foreach(busy ${BUSY_SOURCES})
    set(matching ${sources})
    list(FILTER matching INCLUDE REGEX ^${busy})
    set_source_files_properties(${matching} PROPERTIES SKIP_PRECOMPILE_HEADERS ON
      COMPILE_OPTIONS "-O2;-include;${PROJECT_SOURCE_DIR}/cmake/Precompiled.h")
  endforeach()

  add_library_of(${name} "${sources}" precompiled ${dependencies})
  if(sources)
    compile_by_folder(${name})
  endif()
  add_library_of(${name}-testing "${testing}" precompiled-tests ${name} ${testing_dependencies})
  if(testing)
    set_target_properties(${name}-testing PROPERTIES EXCLUDE_FROM_ALL ON)
  endif()

  if(tests)
    add_executable(${name}-tests ${tests})
    target_link_libraries(${name}-tests ${name}-testing GTest::gmock_main)
    target_precompile_headers(${name}-tests REUSE_FROM precompiled-tests)
    add_test_shards(${name}-tests ${folder} 8)
  endif()
endfunction()

# add_program(NAME SOURCES FOLDER): the application itself.
function(add_program name sources folder)
  add_executable(${name} ${sources})
  target_link_libraries(${name} ${folder})
  target_precompile_headers(${name} REUSE_FROM precompiled)
endfunction()

# add_benchmarks(FOLDER DEPENDENCY...): one program with all benchmarks, built only when asked for.
function(add_benchmarks folder)
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  add_executable(benchmarks EXCLUDE_FROM_ALL ${sources})
  target_link_libraries(benchmarks ${ARGN} benchmark::benchmark_main)
  target_precompile_headers(benchmarks REUSE_FROM precompiled)
endfunction()

# add_header_check(NAME): one file that includes every header of the product, so that no two define the same name.
function(add_header_check name)
  get_property(folders GLOBAL PROPERTY FOLDERS)
  list(TRANSFORM folders APPEND /*.h)
  file(GLOB_RECURSE headers RELATIVE ${PROJECT_SOURCE_DIR} ${folders})
  list(FILTER headers EXCLUDE REGEX /testing/)
  list(TRANSFORM headers REPLACE ".+" "#include \"\\0\"\n")
  file(GENERATE OUTPUT ${name}.cpp CONTENT "$<JOIN:${headers},>")
  add_library(${name} OBJECT EXCLUDE_FROM_ALL ${PROJECT_BINARY_DIR}/${name}.cpp)
  target_link_libraries(${name} app)
endfunction()
