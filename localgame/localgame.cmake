file(GLOB_RECURSE LOCALGAME_SOURCES CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} localgame/*.cpp)
list(FILTER LOCALGAME_SOURCES EXCLUDE REGEX "^localgame/tools/")
batch_sources(LOCALGAME_SOURCES)
add_library(localgame OBJECT ${LOCALGAME_SOURCES})
target_link_libraries(localgame PUBLIC options PkgConfig::HTTPLIB)
target_precompile_headers(localgame PRIVATE <PrecompiledLibraries.h>)

# What the local game server serves lies beside the program, in localgame/: what is written by hand is linked there, so
# that a change needs no build; what is made from it is built there.
set(LOCALGAME_DATA ${CMAKE_BINARY_DIR}/localgame)
file(MAKE_DIRECTORY ${LOCALGAME_DATA})
foreach(folder masters answers players avatars pages promotion)
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/localgame/${folder} ${LOCALGAME_DATA}/${folder} SYMBOLIC)
endforeach()
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/fonts ${LOCALGAME_DATA}/fonts SYMBOLIC)
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/movie ${LOCALGAME_DATA}/films SYMBOLIC)
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/build/content/packages ${LOCALGAME_DATA}/pictures SYMBOLIC)

# Characters as asset packs.
add_executable(figures localgame/tools/figures/main.cpp src/foundations/Json.cpp src/engine/base/Files.cpp
  src/engine/base/Log.cpp)
target_link_libraries(figures PRIVATE options)
set(FIGURE_SOURCES ${CMAKE_SOURCE_DIR}/localgame/stories/names.json ${CMAKE_SOURCE_DIR}/localgame/figures/figure.ui)
add_custom_command(OUTPUT ${LOCALGAME_DATA}/figures/made
  COMMAND figures ${FIGURE_SOURCES} ${CMAKE_BINARY_DIR}/content/characters ${LOCALGAME_DATA}/figures
  COMMAND ${CMAKE_COMMAND} -E touch ${LOCALGAME_DATA}/figures/made
  DEPENDS figures ${FIGURE_SOURCES} ${CONTENT_COMPLETE}
  COMMENT "Dressing the characters for the stories" VERBATIM)

add_executable(pack localgame/tools/pack/main.cpp)
target_link_libraries(pack PRIVATE options)
set(PACKAGES ${CMAKE_SOURCE_DIR}/localgame/packages)
file(GLOB PACKAGE_LISTS CONFIGURE_DEPENDS ${PACKAGES}/*.txt)
set(MANIFEST ${LOCALGAME_DATA}/packages/manifest.json)
cmake_policy(SET CMP0116 OLD)  # leaves the depfile as it is: with whole paths, ninja would misread an apostrophe
add_custom_command(OUTPUT ${MANIFEST}
  COMMAND pack ${PACKAGES}/contents.txt ${LOCALGAME_DATA} ${PACKAGES} ${LOCALGAME_DATA}/figures ${CMAKE_BINARY_DIR}/content
    ${CMAKE_SOURCE_DIR}/content
  DEPENDS pack ${PACKAGE_LISTS} ${LOCALGAME_DATA}/figures/made ${CONTENT_COMPLETE}
  DEPFILE ${LOCALGAME_DATA}/packages/sources.d
  COMMENT "Packing what the local game server offers" VERBATIM)
add_custom_target(localgame-data ALL DEPENDS ${MANIFEST})

# The stories: scripts become tickets.
file(GLOB SCRIPTS CONFIGURE_DEPENDS localgame/stories/*.story localgame/stories/names.json)
add_executable(stories localgame/tools/stories/main.cpp localgame/StoryScript.cpp localgame/StoryDirections.cpp
  localgame/StoryWords.cpp
  src/foundations/Json.cpp src/engine/base/Files.cpp src/engine/base/Log.cpp)
target_link_libraries(stories PRIVATE options)
add_custom_command(OUTPUT ${LOCALGAME_DATA}/stories/made
  COMMAND stories ${CMAKE_SOURCE_DIR}/localgame/stories ${LOCALGAME_DATA}/stories
  COMMAND ${CMAKE_COMMAND} -E touch ${LOCALGAME_DATA}/stories/made
  DEPENDS stories ${SCRIPTS}
  COMMENT "Turning the stories into tickets" VERBATIM)
add_custom_target(localgame-stories ALL DEPENDS ${LOCALGAME_DATA}/stories/made)
add_dependencies(beside localgame-data localgame-stories)
