# Optimised for developers too: they seldom change, and without it every test spends half of its time in them.
set(HOT_FOLDERS src/foundations src/engine/graphics src/engine/scene localgame)

# Replaces the sources in the list, which are named from the project's folder on, with batches of at most eight files of
# one folder, each compiled as one unit: they share nearly all their headers. CMake's own unity files name absolute
# paths, which no two working copies would share in the cache, and they run across folders, so that one new file would
# change them all.
function(batch_sources list)
  if(NOT ROSARIUM_BATCHES)
    return()
  endif()
  set(folders)
  foreach(source ${${list}})
    get_filename_component(folder ${source} DIRECTORY)
    list(APPEND folders ${folder})
    list(APPEND in_${folder} "#include \"${source}\"")
  endforeach()
  list(REMOVE_DUPLICATES folders)

  set(batches)
  foreach(folder ${folders})
    list(LENGTH in_${folder} count)
    math(EXPR last "${count} - 1")
    foreach(first RANGE 0 ${last} 8)
      list(SUBLIST in_${folder} ${first} 8 includes)
      list(JOIN includes "\n" text)
      set(batch ${CMAKE_BINARY_DIR}/batches/${folder}/from${first}.cpp)
      file(CONFIGURE OUTPUT ${batch} CONTENT "${text}\n" @ONLY)
      list(APPEND batches ${batch})
      if(folder IN_LIST HOT_FOLDERS AND CMAKE_CXX_FLAGS_DEBUG MATCHES "-O0")
        set_source_files_properties(${batch} PROPERTIES COMPILE_OPTIONS -O2 SKIP_PRECOMPILE_HEADERS ON)
      endif()
    endforeach()
  endforeach()
  set(${list} ${batches} PARENT_SCOPE)
endfunction()
