# Writes the client's models, functions and events as a table, from the headers that describe them:
#   cmake -D HEADERS=<path>/include/framework -D OUTPUT=<file> -P model_names.cmake
# A row: {514, 'c', 95, "in_meeting", "IsWebinar", "bool"}, with 'c' for a function and 'e' for an event. The last column
# is "bool" or "the call's bool" if that is the function's result, or else empty.
file(READ ${HEADERS}/models/ids.h numbers)
file(READ ${HEADERS}/module.h services)
string(APPEND numbers "${services}")

file(GLOB headers ${HEADERS}/models/*.h)
foreach(header ${headers})
  file(READ ${header} text)
  string(REGEX REPLACE "\n   +//" "" text "${text}")  # Joins the lines of a comment beside a constant.
  string(REGEX REPLACE "//[^\n]*-> (bool|the call's bool)[^\n]*" "@\\1" text "${text}")
  string(REGEX REPLACE "//[^\n]*" "" text "${text}")
  if(NOT text MATCHES "namespace models::([a-z0-9_]+) {")
    continue()
  endif()
  set(model ${CMAKE_MATCH_1})
  foreach(kind Call Event)
    if(NOT text MATCHES "ModelOf\\(${kind}\\) { return [a-z:]*(k[A-Za-z0-9]+); }")
      continue()
    endif()
    string(REGEX MATCH "[^A-Za-z]${CMAKE_MATCH_1} = ([0-9]+)" ignored "${numbers}")
    set(number ${CMAKE_MATCH_1})
    string(REGEX MATCH "enum ${kind} : int {[^}]*}" names "${text}")
    # The result is above or beside the name.
    string(REGEX MATCHALL "(@[a-z' ]+[\n ]+)?k[A-Za-z0-9]+ = [0-9]+(,? *@[a-z' ]+)?" names "${names}")
    string(SUBSTRING ${kind} 0 1 letter)
    string(TOLOWER ${letter} letter)
    foreach(name ${names})
      string(REGEX MATCH "k([A-Za-z0-9]+) = ([0-9]+)" ignored "${name}")
      set(row "${number}, '${letter}', ${CMAKE_MATCH_2}, \"${model}\", \"${CMAKE_MATCH_1}\"")
      string(REGEX MATCH "@([a-z' ]+)" ignored "${name}")
      string(APPEND rows "{${row}, \"${CMAKE_MATCH_1}\"},\n")
    endforeach()
  endforeach()
endforeach()
file(WRITE ${OUTPUT} "${rows}")
