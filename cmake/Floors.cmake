# A floor of the house: one static library per folder. Its headers are reached as "name/Header.h" through
# a link that only the floors linked to it can see, so an include that climbs does not compile.
#
#   add_floor(common FOLDER common ON engine device USES PkgConfig::Curl)
function(add_floor name)
    cmake_parse_arguments(FLOOR "" "FOLDER" "ON;USES" ${ARGN})
    set(folder ${CMAKE_SOURCE_DIR}/${FLOOR_FOLDER})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")  # a program of its own
    set(links ${CMAKE_BINARY_DIR}/floors/${name})
    file(MAKE_DIRECTORY ${links})
    file(CREATE_LINK ${folder} ${links}/${name} SYMBOLIC)
    if(sources)
        add_library(${name} STATIC ${sources})
        target_link_libraries(${name} PRIVATE slots_warnings)
        set(reach PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(reach INTERFACE)
    endif()
    target_include_directories(${name} ${reach} ${links})
    target_link_libraries(${name} ${reach} ${FLOOR_ON} ${FLOOR_USES})
endfunction()

# The tests of one folder under tests/, linked to the floors they speak about.
function(add_floor_tests name)
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
    if(NOT sources)
        return()
    endif()
    add_executable(${name}_tests ${sources})
    target_link_libraries(${name}_tests PRIVATE slots_warnings ${ARGN} GTest::gmock GTest::gtest_main)
    target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests/${name})
    target_compile_definitions(${name}_tests PRIVATE SOURCE_FOLDER="${CMAKE_SOURCE_DIR}")
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
                         PROPERTIES TIMEOUT 300
                         ENVIRONMENT "LSAN_OPTIONS=suppressions='${CMAKE_SOURCE_DIR}/cmake/leaks.txt'")
endfunction()
