file(GLOB LOCALGAME_SOURCES CONFIGURE_DEPENDS localgame/*.cpp)
add_library(localgame OBJECT ${LOCALGAME_SOURCES})
target_link_libraries(localgame PUBLIC options PkgConfig::HTTPLIB)

# What the local game server serves lies beside the program, in localgame/: what is written by hand is linked there, so
# that a change needs no build; what is made from it is built there.
set(LOCALGAME_DATA ${CMAKE_BINARY_DIR}/localgame)
file(MAKE_DIRECTORY ${LOCALGAME_DATA})
foreach(folder masters answers pages promotion)
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/localgame/${folder} ${LOCALGAME_DATA}/${folder} SYMBOLIC)
endforeach()

add_executable(pack localgame/tools/pack/main.cpp)
target_link_libraries(pack PRIVATE options)
set(PACKAGES ${CMAKE_SOURCE_DIR}/localgame/packages)
set(MANIFEST ${LOCALGAME_DATA}/packages/manifest.json)
add_custom_command(OUTPUT ${MANIFEST}
  COMMAND pack ${PACKAGES}/contents.txt ${LOCALGAME_DATA} ${PACKAGES} ${CMAKE_BINARY_DIR}/content ${CMAKE_SOURCE_DIR}/content
  DEPENDS pack ${PACKAGES}/contents.txt
  DEPFILE ${LOCALGAME_DATA}/packages/sources.d
  COMMENT "Packing what the local game server offers")
add_custom_target(localgame-data ALL DEPENDS ${MANIFEST})
add_dependencies(beside localgame-data)
