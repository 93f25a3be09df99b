# What the local game server serves lies beside the program, in localgame/: what is written by hand is linked there, so
# that a change needs no build; what is made from it is built there.
set(LOCALGAME_DATA ${CMAKE_BINARY_DIR}/localgame)
file(MAKE_DIRECTORY ${LOCALGAME_DATA})
foreach(folder masters answers)
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/localgame/${folder} ${LOCALGAME_DATA}/${folder} SYMBOLIC)
endforeach()
