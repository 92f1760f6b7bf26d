# Builds a mod against this checkout of the game. docs/mods.md tells how.
#
#   vantorel_add_mod(ID [SOURCE...])
#
# makes the folder mods/ID in the current build folder, from what lies beside the calling CMakeLists.txt: the library
# ID.so from the sources, ID.bundle from content/, and copies of modInfo.json, modSettings.json, previewImage.png and
# Manual/. The target ID stands for all of it.

function(vantorel_add_mod id)
    cmake_path(GET CMAKE_CURRENT_FUNCTION_LIST_DIR PARENT_PATH game)
    set(folder ${CMAKE_CURRENT_BINARY_DIR}/mods/${id})
    set(made)

    file(GLOB_RECURSE pages RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS Manual/*)
    file(GLOB others RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS modSettings.json previewImage.png)
    set(loose ${pages} ${others} modInfo.json)
    foreach(name IN LISTS loose)
        if(EXISTS ${CMAKE_CURRENT_SOURCE_DIR}/${name} OR name STREQUAL modInfo.json)  # a name may have had a ";"
            add_custom_command(OUTPUT ${folder}/${name} DEPENDS ${name} VERBATIM
                COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_CURRENT_SOURCE_DIR}/${name} ${folder}/${name})
            list(APPEND made ${folder}/${name})
        endif()
    endforeach()
    # A copy goes with its original. What the author has put into the folder by hand stays.
    foreach(name IN LISTS ${id}_COPIED)
        if(NOT name IN_LIST loose)
            file(REMOVE ${folder}/${name})
        endif()
    endforeach()
    set(${id}_COPIED ${loose} CACHE INTERNAL "")

    file(GLOB_RECURSE content RELATIVE ${CMAKE_CURRENT_SOURCE_DIR}/content CONFIGURE_DEPENDS content/*)
    if(content)
        # The list changes when a file goes, which no file's date shows.
        set(list ${CMAKE_CURRENT_BINARY_DIR}/${id}-content.txt)
        list(JOIN content "\n" lines)
        file(CONFIGURE OUTPUT ${list} CONTENT "${lines}\n" @ONLY)
        list(TRANSFORM content PREPEND content/)
        add_custom_command(OUTPUT ${folder}/${id}.bundle DEPENDS ${list} ${content} VERBATIM
            COMMAND ${CMAKE_COMMAND} -E make_directory ${folder}
            COMMAND ${CMAKE_COMMAND} -E tar cf ${folder}/${id}.bundle --format=zip --files-from=${list}
            WORKING_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR}/content
            COMMENT "Packing ${id}.bundle")
        list(APPEND made ${folder}/${id}.bundle)
    endif()
    add_custom_target(${id} ALL DEPENDS ${made})
    if(NOT ARGN)
        return()
    endif()

    # The game reads these words from the file, and refuses another version before any of its code runs.
    file(STRINGS ${game}/CMakeLists.txt version REGEX "^project\\(")
    string(REGEX MATCH "[0-9]+(\\.[0-9]+)+" version "${version}")
    set(stamp ${CMAKE_CURRENT_BINARY_DIR}/${id}-version.cpp)
    file(CONFIGURE OUTPUT ${stamp} CONTENT
        "[[gnu::used, gnu::retain]] static const char VERSION[] = \"Built against Vantorel ${version}\";\n")

    # The engine and the mod API are not linked in: the library takes them from the running game.
    find_package(fmt REQUIRED)
    add_library(${id}-code MODULE ${ARGN} ${stamp})
    target_include_directories(${id}-code PRIVATE ${game}/src)
    target_include_directories(${id}-code SYSTEM PRIVATE ${game}/build/boost/usr/include)  # see scripts/build
    target_compile_features(${id}-code PRIVATE cxx_std_20)
    target_link_libraries(${id}-code PRIVATE fmt::fmt)
    # Without this, two mods that each have a class of one name would share its description.
    target_compile_options(${id}-code PRIVATE -ffp-contract=off $<$<CXX_COMPILER_ID:GNU>:-fno-gnu-unique>)
    set_target_properties(${id}-code PROPERTIES PREFIX "" OUTPUT_NAME ${id} LIBRARY_OUTPUT_DIRECTORY ${folder})
    add_dependencies(${id} ${id}-code)
endfunction()
