# The pictures of the packages. They wait only for what they show: finished backgrounds, and drawings of everything else.
set(SHOWN ${MADE})
list(FILTER SHOWN INCLUDE REGEX "/backgrounds/")
list(APPEND SHOWN ${CHARACTERS} ${EVENING_DRESS} ${PIECES} ${AVATAR_SOURCES})
pkg_check_modules(FONTS REQUIRED IMPORTED_TARGET fontconfig)
add_executable(pictures ${ROOT}/localgame/tools/pictures/main.cpp ${ROOT}/localgame/StoryWords.cpp
  ${ROOT}/tools/drawings/Drawing.cpp)
target_compile_options(pictures PRIVATE -O2)
target_include_directories(pictures PRIVATE ${ROOT} ${ROOT}/src)
target_link_libraries(pictures PRIVATE PkgConfig::DRAWING PkgConfig::FONTS fmt::fmt)
file(GLOB_RECURSE DRAWINGS CONFIGURE_DEPENDS ${ROOT}/localgame/pictures/*.svg ${ROOT}/localgame/pictures/*.txt)
add_custom_command(OUTPUT ${OUT}/packages/drawn.txt
  COMMAND pictures ${ROOT} ${ROOT}/localgame/pictures ${OUT}/packages
  DEPENDS pictures ${DRAWINGS} ${SHOWN} VERBATIM)
list(APPEND MADE ${OUT}/packages/drawn.txt)

# Animated cards: each a layout, and the card's picture beside it.
file(GLOB ANIMATED_CARDS CONFIGURE_DEPENDS ${ROOT}/localgame/cards/*.ui)
foreach(layout ${ANIMATED_CARDS})
  get_filename_component(card ${layout} NAME_WE)
  add_custom_command(OUTPUT ${OUT}/cards/${card}/${card}.ui
    COMMAND ${CMAKE_COMMAND} -E copy ${OUT}/packages/card/${card}.jpg ${OUT}/cards/${card}/picture.jpg
    COMMAND ${CMAKE_COMMAND} -E copy ${layout} ${OUT}/cards/${card}/${card}.ui
    DEPENDS ${layout} ${OUT}/packages/drawn.txt VERBATIM)
  list(APPEND MADE ${OUT}/cards/${card}/${card}.ui)
endforeach()

# The effects of the stories: layouts, and one page with all their pictures.
file(GLOB EFFECTS CONFIGURE_DEPENDS ${ROOT}/localgame/effects/*.svg)
file(GLOB EFFECT_LAYOUTS CONFIGURE_DEPENDS ${ROOT}/localgame/effects/*.ui)
add_custom_command(OUTPUT ${OUT}/effects/sprites.txt
  COMMAND ${CMAKE_COMMAND} -E rm -rf ${OUT}/effects
  COMMAND ${CMAKE_COMMAND} -E make_directory ${OUT}/effects
  COMMAND ${CMAKE_COMMAND} -E copy ${EFFECT_LAYOUTS} ${OUT}/effects
  COMMAND drawings atlas ${ROOT}/localgame/effects ${OUT}/effects/sprites.txt
  DEPENDS drawings ${EFFECTS} ${EFFECT_LAYOUTS} VERBATIM)
list(APPEND MADE ${OUT}/effects/sprites.txt)
