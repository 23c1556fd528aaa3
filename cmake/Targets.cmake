# Functions that create the project's targets. Each target has the name of its folder.
#
#   tessagram_library(NAME PUBLIC LINKS… [PRIVATE LINKS…])
#   tessagram_plugin(…)    a library that the program loads at startup, instead of linking it
#   tessagram_program(…)   an executable
#
# All source files in the folder belong to the target. A folder without source files becomes an interface
# target, so that other targets can already link it. Headers are included with the name of their library, such
# as "QuorCommon/TGPoint.h". This works only for linked libraries, since each has its own include folder.

# Compiles a header that includes only external headers once, for all targets that reuse it.
function(tessagram_precompiled name header)
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
    add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
    target_link_libraries(${name} PRIVATE ${ARGN})
    cmake_path(GET header FILENAME file)
    target_precompile_headers(${name} PRIVATE <${file}>)
    # The result contains paths of this checkout, so the compiler cache must not store it. The cache gets a
    # checksum instead, so that checkouts can share everything that is compiled with the header.
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
    file(SHA256 ${CMAKE_SOURCE_DIR}/${header} sum)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${header})
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum
         CONTENT "${sum} ${Qt6_VERSION}")
endfunction()
include_directories(${CMAKE_SOURCE_DIR}/cmake)

# Makes every file in Resources/NAME/ a Qt resource in ":/NAME/".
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

# The installed program has the same folders as the build, and finds its libraries relative to itself.
set(TESSAGRAM_HOME lib/tessagram)
function(_tessagram_install target folder)
    set_target_properties(${target} PROPERTIES INSTALL_RPATH "$ORIGIN/../lib")
    install(TARGETS ${target} DESTINATION ${TESSAGRAM_HOME}/${folder})
    add_dependencies(Program ${target})
endfunction()

# Everything that the program needs to run.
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
        # A shared library instead of a module, so that its tests can link it.
        add_library(${name} SHARED ${sources})
        set_target_properties(${name} PROPERTIES PREFIX "" LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/PlugIns)
        _tessagram_finish(${name} ${ARGN})
        _tessagram_install(${name} PlugIns)
    endif()
endfunction()

# The program's code except main.cpp is a library, so that tests can use its windows.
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
        # Exports the program's symbols, so that logs can show the names of its functions.
        set_target_properties(${name} PROPERTIES ENABLE_EXPORTS ON)
        _tessagram_install(${name}App lib)
        _tessagram_install(${name} bin)
    endif()
endfunction()
