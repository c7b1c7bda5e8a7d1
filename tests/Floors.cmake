# Fails when a folder of src/ includes one that doesn't stand below it in the table of src/README.md:
#
#     cmake -P tests/Floors.cmake
set(src ${CMAKE_CURRENT_LIST_DIR}/../src)

file(STRINGS ${src}/README.md rows REGEX "^\\| [0-9]+ \\| `")
foreach(row IN LISTS rows)
    string(REGEX MATCH "[0-9]+" floor "${row}")
    string(REGEX MATCH "^[^|]*\\|[^|]*\\|[^|]*" cells "${row}") # what lives there may name folders too
    string(REGEX MATCHALL "[a-z_]+/" names "${cells}")
    foreach(name IN LISTS names)
        set(floor_of_${name} ${floor})
    endforeach()
endforeach()

file(GLOB_RECURSE files RELATIVE ${src} ${src}/*.h ${src}/*.cpp ${src}/*.inl)
list(FILTER files INCLUDE REGEX "/") # Game.cpp and main.cpp know all folders
foreach(file IN LISTS files)
    string(REGEX MATCH "^[^/]+/" own ${file})
    if(NOT DEFINED floor_of_${own})
        message(SEND_ERROR "src/${own} is missing from the table of src/README.md")
        set(floor_of_${own} 0)
    endif()
    file(STRINGS ${src}/${file} includes REGEX "^#include \"")
    foreach(include IN LISTS includes)
        string(REGEX REPLACE "^#include \"([^/\"]*/?).*" "\\1" used "${include}")
        if(NOT used STREQUAL own AND (NOT DEFINED floor_of_${used} OR NOT floor_of_${used} LESS floor_of_${own}))
            message(SEND_ERROR "src/${file}: ${include}, which isn't below ${own}")
        endif()
    endforeach()
endforeach()
