# Every folder below src/ is a library that knows only the folders it names, and tests/ mirrors src/.
# Sources are found by themselves: a new file needs no change here.

set(sourceRoot ${CMAKE_SOURCE_DIR}/src)

function(target_name folder result)
    string(REPLACE "/" "_" name ${folder})
    set(${result} ${name} PARENT_SCOPE)
endfunction()

function(target_names folders result)
    set(names)
    foreach(folder IN LISTS folders)
        if(NOT folder MATCHES "::")
            target_name(${folder} folder)
        endif()
        list(APPEND names ${folder})
    endforeach()
    set(${result} ${names} PARENT_SCOPE)
endfunction()

# The standard library, compiled once for everybody.
file(WRITE ${CMAKE_BINARY_DIR}/precompiled.cpp "")
add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_precompile_headers(precompiled PRIVATE
    <algorithm> <array> <chrono> <cmath> <cstdint> <functional> <map> <memory> <optional> <ranges> <span>
    <string> <string_view> <tuple> <unordered_map> <utility> <variant> <vector>)

function(add_layer folder)
    target_name(${folder} name)
    target_names("${ARGN}" needed)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${sourceRoot}/${folder}/*.cpp)
    if(sources)
        add_library(${name} STATIC ${sources})
        target_precompile_headers(${name} REUSE_FROM precompiled)
        set(scope PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(scope INTERFACE)
    endif()
    target_include_directories(${name} ${scope} ${sourceRoot})
    target_link_libraries(${name} ${scope} ${needed})
endfunction()

function(add_program name source)
    target_names("${ARGN}" needed)
    if(EXISTS ${CMAKE_SOURCE_DIR}/${source})
        add_executable(${name} ${source})
        target_link_libraries(${name} PRIVATE ${needed})
        target_compile_definitions(${name} PRIVATE GAME_VERSION="${PROJECT_VERSION}")
    endif()
endfunction()

# One test program for each folder: test_engine_base and so on.
function(add_tests folder)
    target_name(${folder} name)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
    if(sources)
        add_executable(test_${name} ${sources})
        target_precompile_headers(test_${name} REUSE_FROM precompiled)
        target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR})
        target_link_libraries(test_${name} PRIVATE ${name} GTest::gmock GTest::gtest_main)
        add_test(NAME ${folder} COMMAND test_${name})
    endif()
endfunction()

function(add_benchmarks)
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/*.cpp)
    if(sources)
        add_executable(bench ${sources})
        target_precompile_headers(bench REUSE_FROM precompiled)
        target_link_libraries(bench PRIVATE content benchmark::benchmark_main)
    endif()
endfunction()
