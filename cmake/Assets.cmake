# build/assets holds everything the game ships: what is committed in assets/, linked, and what tools make from
# sources. The program finds it beside its own folder.
set(ASSETS ${CMAKE_BINARY_DIR}/assets)
add_custom_target(assets ALL)

file(GLOB_RECURSE committed CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/assets ${CMAKE_SOURCE_DIR}/assets/*)
list(FILTER committed EXCLUDE REGEX "^drawings/")
foreach(file ${committed})
    get_filename_component(folder ${ASSETS}/${file} DIRECTORY)
    file(MAKE_DIRECTORY ${folder})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/assets/${file} ${ASSETS}/${file} SYMBOLIC)
endforeach()
file(GLOB_RECURSE present ${ASSETS}/*)
foreach(file ${present})
    if(IS_SYMLINK ${file} AND NOT EXISTS ${file})
        file(REMOVE ${file}) # its source is gone
    endif()
endforeach()

# make_assets(NAME FILES... COMMAND TOOL ARGUMENTS... FROM SOURCES...): files below build/assets, made anew when
# the tool or a source has changed.
function(make_assets name)
    cmake_parse_arguments(MAKE "" "" "FILES;COMMAND;FROM" ${ARGN})
    list(TRANSFORM MAKE_FILES PREPEND ${ASSETS}/)
    add_custom_command(OUTPUT ${MAKE_FILES} COMMAND ${MAKE_COMMAND} DEPENDS ${MAKE_FROM}
        COMMENT "Making ${name}" VERBATIM)
    add_custom_target(assets_${name} DEPENDS ${MAKE_FILES})
    add_dependencies(assets assets_${name})
endfunction()

# A file from outside the project, for example of a package.
function(copy_asset from to)
    string(MAKE_C_IDENTIFIER ${to} name)
    make_assets(${name} FILES ${to} COMMAND ${CMAKE_COMMAND} -E copy ${from} ${ASSETS}/${to} FROM ${from})
endfunction()
