find_package(PkgConfig REQUIRED)
find_package(box2d REQUIRED)
find_package(CLI11 REQUIRED)
# Its C library has had two names, and a pkg-config file that leads nowhere.
find_library(MSGPACK NAMES msgpack-c msgpackc REQUIRED)
pkg_check_modules(common REQUIRED IMPORTED_TARGET fmt)
pkg_check_modules(engine_packages REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image glesv2 freetype2 libutf8proc openal pugixml zlib libcrypto libcurl)
pkg_check_modules(standin_packages REQUIRED IMPORTED_TARGET cpp-httplib sqlite3)

set(ENGINE_LIBRARIES PkgConfig::engine_packages box2d::box2d ${MSGPACK})
set(STANDIN_LIBRARIES PkgConfig::standin_packages)
