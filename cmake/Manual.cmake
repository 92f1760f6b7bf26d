# The target `manual`: a rule for each language that has an edition, so that they are typeset side by side. A rule runs
# when something may have changed the pages; the program then typesets only if what it would print is different.

# The sanitizers have nothing to find in the typesetter, which is another program.
set(manuals all)
if(VANTOREL_SANITIZE)
    set(manuals en)
endif()
set(VANTOREL_MANUALS ${manuals} CACHE STRING "The languages whose manuals are typeset: all, or a list such as en;de")

file(GLOB_RECURSE MANUAL_INPUTS CONFIGURE_DEPENDS
    src/rules/* src/manual/ManualChapter.* src/manual/builder/* src/manual/diagrams/* src/manual/export/* tools/manual/*
    src/engine/localization/* src/engine/text/* src/platform/localization/*
    content/handbook/* content/Manual/* content/fonts/* content/languages/languages.json content/languages/en/*)

set(EDITIONS_FILE ${CMAKE_SOURCE_DIR}/content/Manual/ManualMetaData.json)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${EDITIONS_FILE})
file(READ ${EDITIONS_FILE} editions)
string(JSON count LENGTH "${editions}")
math(EXPR last "${count} - 1")
foreach(index RANGE ${last})
    string(JSON language GET "${editions}" ${index} LanguageCode)
    string(JSON version GET "${editions}" ${index} ManualVersion)
    list(APPEND MANUAL_LANGUAGES ${language})
    # The program writes the last one when all else is done.
    list(APPEND FILES_${language} packaged/Codexa/${language}/print/Vantorel-BombDefusalManual-v${version}.pdf
        packaged/typeset/${language}-v${version}.txt)
endforeach()
list(REMOVE_DUPLICATES MANUAL_LANGUAGES)
if(NOT VANTOREL_MANUALS STREQUAL all)
    set(MANUAL_LANGUAGES ${VANTOREL_MANUALS})
endif()

foreach(language IN LISTS MANUAL_LANGUAGES)
    file(GLOB words CONFIGURE_DEPENDS content/languages/${language}/*)
    set(stamp packaged/typeset/${language}.stamp)
    add_custom_command(OUTPUT ${stamp}
        COMMAND vantorel-manual --out packaged --language ${language}
        COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
        DEPENDS ${MANUAL_INPUTS} ${words}
        # What somebody moves away comes anew.
        BYPRODUCTS packaged/Codexa/${language}/web/index.html packaged/Manual/${language}/page-01.png ${FILES_${language}}
        COMMENT "Bringing the manual up to date: ${language}")
    list(APPEND MANUAL_STAMPS ${stamp})
endforeach()
add_custom_target(manual DEPENDS ${MANUAL_STAMPS})
# For where they can't be typeset.
add_custom_target(web-manual COMMAND vantorel-manual --out packaged --web COMMENT "Writing the manual's web pages")
