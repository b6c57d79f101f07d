# Rooms are folders below src/. Every .cpp in a room belongs to it, so a new file needs no line here.
function(room_sources out)
    set(all "")
    foreach(room ${ARGN})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${room}/*.cpp)
        list(APPEND all ${found})
    endforeach()
    set(${out} ${all} PARENT_SCOPE)
endfunction()

# A library that stands alone: it may use `base` and what is named after it, nothing of the game.
function(standalone_room name)
    room_sources(sources ${name})
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ARGN})
endfunction()

# A room with classes that content makes by their names. A program must hold them though no code of it names
# them, so it links the objects themselves.
function(described_room name)
    set_property(GLOBAL APPEND PROPERTY DESCRIBED_ROOMS ${name})
    room_sources(sources ${name})
    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ARGN})
endfunction()

# Gives a program the rooms named, and whole what they stand on.
function(link_rooms program)
    set(whole ${ARGN})
    foreach(room IN LISTS whole) # grows on the way
        get_target_property(below ${room} LINK_LIBRARIES)
        foreach(candidate ${below})
            if(TARGET ${candidate} AND NOT candidate IN_LIST whole)
                get_target_property(type ${candidate} TYPE)
                if(type STREQUAL OBJECT_LIBRARY)
                    list(APPEND whole ${candidate})
                endif()
            endif()
        endforeach()
    endforeach()
    target_link_libraries(${program} PRIVATE ${whole})
endfunction()

# The tests of one room: tests/NAME/*.cpp become bin/test_NAME, run by ctest under the room's name.
function(room_tests name)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
    if(NOT sources)
        return()
    endif()
    add_executable(test_${name} ${sources})
    target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    add_dependencies(test_${name} assets)
    link_rooms(test_${name} ${ARGN})
    target_link_libraries(test_${name} PRIVATE GTest::gmock GTest::gtest_main)
    add_test(NAME ${name} COMMAND test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endfunction()
