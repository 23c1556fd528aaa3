# The targets of the house: one folder, one target of the same name.
#
#   tessagram_library(NAME PUBLIC LINKS… [PRIVATE LINKS…])
#   tessagram_plugin(…)    a library that is loaded at start and linked by nobody
#   tessagram_program(…)   an executable
#
# Sources are collected by folder. A folder without a source file yet is an interface target, so that whoever
# links it can be written first. Headers are included with their library's name, "QuorCommon/TGPoint.h", through
# an include folder that holds this one library and comes with linking it.

# A header of other people's headers, compiled once for all targets that reuse it.
function(tessagram_precompiled name header)
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
    add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
    target_link_libraries(${name} PRIVATE ${ARGN})
    cmake_path(GET header FILENAME file)
    target_precompile_headers(${name} PRIVATE <${file}>)
    # The result holds the paths of this checkout. The compiler cache is kept from it and given a sum instead,
    # so that checkouts still share what they compile with it.
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
    file(SHA256 ${CMAKE_SOURCE_DIR}/${header} sum)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${header})
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum
         CONTENT "${sum} ${Qt6_VERSION}")
endfunction()
include_directories(${CMAKE_SOURCE_DIR}/cmake)

# Every file in Resources/NAME/ is a Qt resource under ":/NAME/".
function(_tessagram_resources name result)
    set(folder ${CMAKE_SOURCE_DIR}/Resources/${name})
    file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${folder} ${folder}/*)
    set(${result} "" PARENT_SCOPE)
    if(files)
        list(TRANSFORM files REPLACE ".+" "<file alias=\"\\0\">${folder}/\\0</file>")
        list(JOIN files "\n" entries)
        set(list ${CMAKE_BINARY_DIR}/${name}.qrc)
        file(CONFIGURE OUTPUT ${list} CONTENT "<RCC><qresource prefix=\"/${name}\">\n@entries@\n</qresource></RCC>\n" @ONLY)
        set(${result} ${list} PARENT_SCOPE)
    endif()
endfunction()

function(_tessagram_sources name result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${name}/*.cpp ${CMAKE_SOURCE_DIR}/${name}/*.h)
    _tessagram_resources(${name} resources)
    set(code ${sources})
    list(FILTER code INCLUDE REGEX "\\.cpp$")
    if(code)
        set(${result} ${sources} ${resources} PARENT_SCOPE)
    else()
        set(${result} "" PARENT_SCOPE)
    endif()
endfunction()

function(_tessagram_include_folder name result)
    set(folder ${CMAKE_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${folder} ${CMAKE_SOURCE_DIR}/${name})
    if(NOT IS_SYMLINK ${folder}/${name})
        file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${name} ${folder}/${name} SYMBOLIC)
    endif()
    set(${result} ${folder} PARENT_SCOPE)
endfunction()

function(_tessagram_finish name)
    cmake_parse_arguments(PARSE_ARGV 1 LINK "" "" "PRIVATE")
    _tessagram_include_folder(${name} include_folder)
    set_target_properties(${name} PROPERTIES AUTOMOC ON AUTORCC ON)
    target_precompile_headers(${name} REUSE_FROM PrecompiledQt)
    target_include_directories(${name} PUBLIC ${include_folder})
    target_link_libraries(${name} PUBLIC ${LINK_UNPARSED_ARGUMENTS} PRIVATE ${LINK_PRIVATE})
endfunction()

# Installed, the program keeps the folders that it has in the build, and finds its libraries from where it lies.
set(TESSAGRAM_HOME lib/tessagram)
function(_tessagram_install target folder)
    set_target_properties(${target} PROPERTIES INSTALL_RPATH "$ORIGIN/../lib")
    install(TARGETS ${target} DESTINATION ${TESSAGRAM_HOME}/${folder})
    add_dependencies(Program ${target})
endfunction()

# All that the program needs to run.
add_custom_target(Program)

function(tessagram_library name)
    _tessagram_sources(${name} sources)
    if(sources)
        add_library(${name} SHARED ${sources})
        _tessagram_finish(${name} ${ARGN})
        _tessagram_install(${name} lib)
    else()
        cmake_parse_arguments(PARSE_ARGV 1 LINK "" "" "PRIVATE")
        _tessagram_include_folder(${name} include_folder)
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${include_folder})
        target_link_libraries(${name} INTERFACE ${LINK_UNPARSED_ARGUMENTS})
    endif()
endfunction()

function(tessagram_plugin name)
    _tessagram_sources(${name} sources)
    if(sources)
        # Only its own tests link it.
        add_library(${name} SHARED ${sources})
        set_target_properties(${name} PROPERTIES PREFIX "" LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/PlugIns)
        _tessagram_finish(${name} ${ARGN})
        _tessagram_install(${name} PlugIns)
    endif()
endfunction()

# The program's own code, without main, is a library, so that tests can use its windows.
function(tessagram_program name)
    _tessagram_sources(${name} sources)
    set(main ${CMAKE_SOURCE_DIR}/${name}/main.cpp)
    list(REMOVE_ITEM sources ${main})
    if(sources)
        add_library(${name}App SHARED ${sources})
        _tessagram_include_folder(${name} include_folder)
        cmake_parse_arguments(PARSE_ARGV 1 LINK "" "" "PRIVATE")
        set_target_properties(${name}App PROPERTIES AUTOMOC ON AUTORCC ON)
        target_precompile_headers(${name}App REUSE_FROM PrecompiledQt)
        target_include_directories(${name}App PUBLIC ${include_folder})
        target_link_libraries(${name}App PUBLIC ${LINK_UNPARSED_ARGUMENTS} PRIVATE ${LINK_PRIVATE})
        add_executable(${name} ${main})
        target_link_libraries(${name} PRIVATE ${name}App)
        # Names of functions in logs come from the program's own symbol table too.
        set_target_properties(${name} PROPERTIES ENABLE_EXPORTS ON)
        _tessagram_install(${name}App lib)
        _tessagram_install(${name} bin)
    endif()
endfunction()
