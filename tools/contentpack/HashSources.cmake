# Writes a header with a check sum of the sources that draw pictures and play
# sounds. What they made before is made again when they change, and only then.
set(text "#pragma once\n\n")
foreach(maker Picture Atlas Sound Place)
    set(all "")
    foreach(file ${${maker}_FILES})
        file(SHA256 ${file} sum)
        string(APPEND all ${sum})
    endforeach()
    string(SHA256 sum "${all}")
    string(APPEND text "inline constexpr const char* ${maker}Version = \"${sum}\";\n")
endforeach()
file(WRITE ${OUTPUT} "${text}")
