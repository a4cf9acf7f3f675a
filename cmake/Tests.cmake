find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)

gravewild_add_program(tests tests locale_sheet GTest::gtest GTest::gmock)
target_include_directories(tests PRIVATE ${PROJECT_SOURCE_DIR}/tests)
# One process for each test: managers and their static state start fresh.
gtest_discover_tests(tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES)

gravewild_add_program(benchmarks tools/benchmarks benchmark::benchmark GTest::gtest)
target_include_directories(benchmarks PRIVATE ${PROJECT_SOURCE_DIR}/tests)

file(GLOB playthroughs CONFIGURE_DEPENDS tests/playthroughs/*.play)
foreach(script IN LISTS playthroughs)
    cmake_path(GET script STEM name)
    add_test(NAME playthrough.${name} COMMAND playthrough ${script})
    # Once more with other luck, at the rate of the battery saver.
    add_test(NAME playthrough.${name}.at_30 COMMAND playthrough --fps 30 --seed 7331 ${script})
endforeach()
file(GLOB shared_playthroughs CONFIGURE_DEPENDS tests/playthroughs/*.sh)
foreach(script IN LISTS shared_playthroughs)
    cmake_path(GET script STEM name)
    add_test(NAME playthrough.${name} COMMAND ${script} $<TARGET_FILE:playthrough> $<TARGET_FILE:gravewild-server>)
endforeach()
add_test(NAME app.launch COMMAND ${PROJECT_SOURCE_DIR}/tests/app/launch.sh $<TARGET_FILE:gravewild>)
add_test(NAME assets.generated COMMAND ${PROJECT_SOURCE_DIR}/tests/assets/generated.sh)

# A runner that cannot fail proves nothing. The first line of each of these scripts is the complaint it must end with.
file(GLOB failing_playthroughs CONFIGURE_DEPENDS tests/playthroughs/failing/*.play)
foreach(script IN LISTS failing_playthroughs)
    cmake_path(GET script STEM name)
    file(STRINGS ${script} first_line LIMIT_COUNT 1)
    string(SUBSTRING "${first_line}" 2 -1 complaint)
    add_test(NAME runner.${name} COMMAND sh -c [["$0" "$1"; echo "status $?"]] $<TARGET_FILE:playthrough> ${script})
    set_tests_properties(runner.${name} PROPERTIES PASS_REGULAR_EXPRESSION "${complaint}.*status 1")
endforeach()
