# The dolls' atlases, the rooms' pictures, their thumbnails, and the snapshots of players who have saved none.
file(GLOB AVATAR_TOOL CONFIGURE_DEPENDS ${ROOT}/localgame/tools/avatars/*.cpp)
add_executable(avatars ${AVATAR_TOOL} ${ROOT}/localgame/Looks.cpp ${ROOT}/tools/drawings/Drawing.cpp
  ${ROOT}/src/engine/graphics/SkylinePacker.cpp)
target_compile_options(avatars PRIVATE -O2)
target_include_directories(avatars PRIVATE ${ROOT} ${ROOT}/src)
target_link_libraries(avatars PRIVATE PkgConfig::DRAWING fmt::fmt)
set(AVATARS ${ROOT}/localgame/avatars)
file(GLOB_RECURSE AVATAR_SOURCES CONFIGURE_DEPENDS ${AVATARS}/*.svg ${AVATARS}/*.txt ${AVATARS}/*.ui)
add_custom_command(OUTPUT ${OUT}/packages/avatars/drawn
  COMMAND avatars ${AVATARS} ${OUT}/packages/avatars
  COMMAND ${CMAKE_COMMAND} -E touch ${OUT}/packages/avatars/drawn
  DEPENDS avatars ${AVATAR_SOURCES} VERBATIM)
list(APPEND MADE ${OUT}/packages/avatars/drawn)
