# Most of a small file's build time goes into templates that its neighbours instantiate too, so the files of a folder
# are compiled together. CMake's own unity builds write absolute paths, by which a compiler cache tells two checkouts
# apart. As it is, they share one with GCC; with Clang, the precompiled header's path still tells them apart.
option(VANTOREL_UNITS "Compile the files of a folder together" ON)

# Every .cpp file below the given folders.
function(sources_in variable)
    list(TRANSFORM ARGN APPEND /*.cpp)
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${ARGN})
    set(${variable} ${found} PARENT_SCOPE)
endfunction()

# The logging library's class macros leave names behind that clash with ours.
set(COMPILED_ALONE "/(EngineDebugAppender|SaveOnRequestAppender|LogMan|LogChecker|LoggingTest|Main)\\.cpp$")

# An edit in one of these folders would take some twenty seconds to build, so their files go into two units by turns.
set(COMPILED_IN_HALVES
    src/devtools/probes src/manual/builder src/mods/adapters src/mods/loading tests/devtools tests/flow tests/input
    tests/manual tests/menus)

# What to compile in place of the given sources: a file for each folder that includes them.
function(units_of variable)
    set(units)
    foreach(source IN LISTS ARGN)
        if(NOT VANTOREL_UNITS OR source MATCHES ${COMPILED_ALONE})
            list(APPEND units ${source})
            continue()
        endif()
        cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
        cmake_path(GET source PARENT_PATH folder)
        if(folder IN_LIST COMPILED_IN_HALVES)
            math(EXPR half_${folder} "(0${half_${folder}} + 1) % 2")
            string(APPEND folder -${half_${folder}})
        endif()
        string(REGEX MATCH "/(.*)" _ ${source})  # src/ and tests/ are on the include path
        string(APPEND text_${folder} "#include \"${CMAKE_MATCH_1}\"\n")
        list(APPEND folders ${folder})
    endforeach()
    list(REMOVE_DUPLICATES folders)
    foreach(folder IN LISTS folders)
        file(CONFIGURE OUTPUT units/${folder}.cpp CONTENT "${text_${folder}}")
        list(APPEND units ${CMAKE_BINARY_DIR}/units/${folder}.cpp)
    endforeach()
    set(${variable} ${units} PARENT_SCOPE)
endfunction()
