# The libraries that the project calls. All of its code is compiled with the same flags, so that one
# precompiled header serves every folder.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(box2d REQUIRED)

pkg_check_modules(LIBRARIES REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image epoxy freetype2 harfbuzz
  libavformat libavcodec libavutil libswscale libswresample
  libcurl sqlite3 libsodium fmt)

# One file includes its headers.
pkg_check_modules(BULLET REQUIRED bullet)
set_source_files_properties(engine/physics3d/CollisionWorld.cpp PROPERTIES
  COMPILE_OPTIONS "-isystem;${BULLET_INCLUDE_DIRS}")

# Only the modules in use: the whole of OpenCV takes a noticeable time to load.
find_path(OPENCV_INCLUDE opencv2/core.hpp PATH_SUFFIXES opencv4 REQUIRED)

# What Debian has not, and what we make ourselves. Made anew when its sources change.
execute_process(COMMAND tools/setup/make
  WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMAND_ERROR_IS_FATAL ANY)
file(GLOB_RECURSE MADE_FROM CONFIGURE_DEPENDS assets/signs/* server/package*.json tools/models/* tools/setup/* tools/sound/*)
foreach(folder admin app assets gameframework games home progression)
  file(GLOB_RECURSE drawings CONFIGURE_DEPENDS ${folder}/*.svg ${folder}/figures.txt)
  list(APPEND MADE_FROM ${drawings})
endforeach()
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${MADE_FROM})
set(TENSORFLOW_LITE ${PROJECT_SOURCE_DIR}/build/libraries/tensorflow-lite)

# So that clones in different folders share what ccache keeps: no times and no full paths in the
# commands, and a checksum in place of the precompiled header, which does hold its path.
add_compile_options(-Xclang -fno-pch-timestamp -ffile-compilation-dir=.)
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)

# add_precompiled(NAME HEADER): others reuse what this library has compiled.
function(add_precompiled name header)
  add_library(${name} STATIC cmake/Precompiled.cpp)
  target_precompile_headers(${name} PRIVATE ${header})
  file(SHA256 ${PROJECT_SOURCE_DIR}/cmake/Precompiled.h checksum)
  file(SHA256 ${PROJECT_SOURCE_DIR}/${header} own_checksum)
  file(WRITE ${PROJECT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum ${checksum}${own_checksum})
endfunction()

add_precompiled(precompiled cmake/Precompiled.h)
target_include_directories(precompiled PUBLIC ${PROJECT_SOURCE_DIR})
target_include_directories(precompiled SYSTEM PUBLIC ${OPENCV_INCLUDE} ${TENSORFLOW_LITE}/include)
target_link_libraries(precompiled PUBLIC
  PkgConfig::LIBRARIES box2d::box2d BulletCollision LinearMath Threads::Threads opencv_core opencv_imgproc
  ${TENSORFLOW_LITE}/lib/libtensorflowlite_c.so)

add_precompiled(precompiled-tests cmake/PrecompiledTests.h)
target_link_libraries(precompiled-tests PUBLIC precompiled GTest::gmock)
