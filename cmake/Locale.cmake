# Makes the locale resource from the sheets, in the folder where Assets looks for what the build has made.
set(GRAVEWILD_BUILT_ASSETS ${PROJECT_BINARY_DIR}/assets)

add_library(locale_sheet OBJECT tools/locale/LocaleSheet.cpp)
target_include_directories(locale_sheet INTERFACE tools/locale)
gravewild_configure(locale_sheet)
add_executable(compile-locale tools/locale/Main.cpp)
gravewild_configure(compile-locale locale_sheet)

file(GLOB locale_sheets CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} assets/locale/*.csv)
set(locale_resource ${GRAVEWILD_BUILT_ASSETS}/Locale/Locale)
add_custom_command(OUTPUT ${locale_resource}
    COMMAND compile-locale ${locale_resource} ${locale_sheets}
    DEPENDS compile-locale ${locale_sheets}
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    COMMENT "Compiling the locale sheets"
    VERBATIM)
add_custom_target(locale DEPENDS ${locale_resource})
