set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
# A change inside a library does not link its hundreds of tests again.
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
set(CMAKE_AUTOGEN_ORIGIN_DEPENDS OFF)
set(CMAKE_ARCHIVE_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)

if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Release CACHE STRING "" FORCE)
endif()
# Checks of invariants stay in every build, so NDEBUG is never defined.
set(CMAKE_CXX_FLAGS_RELEASE "-O2")

# Programs are compiled like libraries, so that both can use the same precompiled headers.
add_compile_options(-Wall -Wextra -Werror -fPIC)
# Clang blames us for what std::stable_sort of this system's library calls.
add_compile_options(-Wno-deprecated-declarations)
# Records are filled by naming the members that differ from their defaults.
add_compile_options(-Wno-missing-field-initializers)
# The same digits on every processor.
add_compile_options(-ffp-contract=off)
# A plug-in's function must not be replaced by another of the same name, while shared values keep one address.
add_link_options(-Wl,-Bsymbolic-functions)

if(TESSAGRAM_QUICK)
    set(CMAKE_CXX_FLAGS_RELEASE "-O0")
endif()

if(TESSAGRAM_SANITIZE)
    set(CMAKE_CXX_FLAGS_RELEASE "-O1 -g1")
    add_compile_definitions(TESSAGRAM_SANITIZE)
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

# Every worktree, build folder and clone shares its results.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        /usr/bin/env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
    # CMake would also name the header's text, by a path that the cache cannot share.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
endif()
