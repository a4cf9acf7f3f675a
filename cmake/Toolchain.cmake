if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 16)
    message(FATAL_ERROR
        "Gravewild needs clang 16 or later, not ${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}: g++ 12 destroys "
        "temporaries inside co_await twice, and older clang cannot compile <ranges>. Use ./play or a CMake preset.")
endif()

option(GRAVEWILD_TESTS "Build the tests and benchmarks" ON)
option(GRAVEWILD_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)
# A newer compiler may warn of more, which must not keep anyone from playing.
option(GRAVEWILD_STRICT "Treat warnings as errors" OFF)

set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR})
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_CXX_FLAGS_DEBUG "")
set(CMAKE_CXX_FLAGS_RELEASE "")

if(GRAVEWILD_STRICT)
    set(strict -Werror)
endif()
# The game's formulas depend on exact single and double precision, so no fused multiply-add.
set(GRAVEWILD_FLAGS -std=c++20 -ffp-contract=off -pthread -fPIE -Wall -Wextra ${strict} -Wno-unused-parameter
    -Wno-missing-field-initializers -DGLM_FORCE_CTOR_INIT)
if(GRAVEWILD_SANITIZE)
    set(sanitizers -fsanitize=address,undefined -fno-sanitize-recover=all)
    list(APPEND GRAVEWILD_FLAGS -O1 -gline-tables-only -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS ${sanitizers})
    add_link_options(${sanitizers})
elseif(CMAKE_BUILD_TYPE STREQUAL "Release")
    list(APPEND GRAVEWILD_FLAGS -O2 -DNDEBUG)
else()
    list(APPEND GRAVEWILD_FLAGS -O0 -gline-tables-only -D_GLIBCXX_ASSERTIONS)
endif()
add_link_options(-fuse-ld=mold -pthread)

find_program(CCACHE ccache)
if(CCACHE)
    # Relative paths let every checkout share one cache.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# The precompiled header is made from system headers alone, in a neutral folder. CMake's own would hold the path of
# the checkout, and nothing built with it could be cached across checkouts.
set(GRAVEWILD_PCH ${PROJECT_BINARY_DIR}/common.pch)
set(precompiled algorithm array cmath coroutine cstdint filesystem functional map memory optional span string
    string_view unordered_map unordered_set utility variant vector fmt/format.h glm/vec2.hpp glm/vec3.hpp glm/vec4.hpp
    glm/mat4x4.hpp glm/geometric.hpp glm/gtc/quaternion.hpp)
list(TRANSFORM precompiled PREPEND "--include=")
add_custom_command(OUTPUT ${GRAVEWILD_PCH}
    COMMAND ${CMAKE_CXX_COMPILER} ${GRAVEWILD_FLAGS} ${precompiled} -fpch-instantiate-templates
            -Xclang -fno-pch-timestamp -x c++-header /usr/include/stdc-predef.h -o ${GRAVEWILD_PCH}
    WORKING_DIRECTORY /
    COMMENT "Precompiling the standard headers"
    VERBATIM)
add_custom_target(precompiled_header DEPENDS ${GRAVEWILD_PCH})
