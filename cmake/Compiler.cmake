set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
# Don't link hundreds of tests again when only the code of a library has changed.
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
set(CMAKE_AUTOGEN_ORIGIN_DEPENDS OFF)
set(CMAKE_ARCHIVE_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)

if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Release CACHE STRING "" FORCE)
endif()
# Without NDEBUG, so that every build checks its assertions.
set(CMAKE_CXX_FLAGS_RELEASE "-O2")

add_compile_options(-Wall -Wextra)
# This project is developed with Clang 19. What other compilers warn of must not prevent a build.
if("${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}" MATCHES "^Clang 19\\.")
    add_compile_options(-Werror)
endif()
# Programs are compiled with -fPIC like libraries, so that both can use the same precompiled headers.
add_compile_options(-fPIC)
# The oldest supported version of Qt. What later versions deprecate may have no replacement in this one.
add_compile_definitions(QT_WARN_DEPRECATED_UP_TO=0x060400)
# Designated initializers name only the members that differ from their defaults.
add_compile_options(-Wno-missing-field-initializers)
# For exactly the same results on every processor. Without this option, regions lose their holes on ARM.
add_compile_options(-ffp-contract=off)
# Functions of a plug-in must not be replaced by others with the same name. Variables still have one address.
add_link_options(-Wl,-Bsymbolic-functions)

if(TESSAGRAM_QUICK)
    set(CMAKE_CXX_FLAGS_RELEASE "-O0")
endif()

if(TESSAGRAM_SANITIZE)
    set(CMAKE_CXX_FLAGS_RELEASE "-O1 -g1")
    add_compile_definitions(TESSAGRAM_SANITIZE QT_FORCE_ASSERTS _GLIBCXX_ASSERTIONS)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()

if(TESSAGRAM_SANITIZE_THREADS)
    set(CMAKE_CXX_FLAGS_RELEASE "-O1 -g1")
    add_compile_definitions(TESSAGRAM_SANITIZE TESSAGRAM_SANITIZE_THREADS)
    add_compile_options(-fsanitize=thread -fno-omit-frame-pointer)
    add_link_options(-fsanitize=thread)
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

# All worktrees, build folders and clones share the compiler cache.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        /usr/bin/env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
    # By default CMake also passes the header's source, with a path that prevents sharing the cache.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
elseif(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    # The log finds the name of a function by an address. g++ would move unlikely code away from its function.
    add_compile_options(-fno-reorder-blocks-and-partition)
endif()
