# The Debian package:  cd build/release && cpack -G DEB
#
# dpkg-shlibdeps finds the libraries that it needs. Other packages that the program uses are listed here.
set(CPACK_PACKAGE_NAME tessagram)
set(CPACK_PACKAGE_CONTACT "Tessagram <support@tessagram.invalid>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Draw plans, elevations, details and parts at a scale")
set(CPACK_PACKAGE_DESCRIPTION "Tessagram is a drafting program for architects and mechanical engineers.")
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION graphics)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS_PRIVATE_DIRS ${CMAKE_BINARY_DIR}/lib)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "qt6-image-formats-plugins")
# Since Debian 13, Qt needs a separate package to read SVG images.
if(Qt6_VERSION VERSION_GREATER_EQUAL 6.8)
    string(APPEND CPACK_DEBIAN_PACKAGE_DEPENDS ", qt6-svg-plugins")
endif()
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS
    "ca-certificates, fonts-dejavu-core, fonts-liberation2, fonts-urw-base35, ghostscript, hunspell-en-us, \
libcanberra-pulse, qt6-wayland")
set(CPACK_STRIP_FILES ON)
# Installing to DESTDIR prevents updating the desktop caches of this computer.
set(CPACK_SET_DESTDIR ON)
set(CPACK_INSTALL_PREFIX /usr)
# The umask of the user who makes the package must not keep other users out of its folders.
set(CPACK_PRE_BUILD_SCRIPTS ${CMAKE_BINARY_DIR}/OpenFolders.cmake)
file(CONFIGURE OUTPUT ${CPACK_PRE_BUILD_SCRIPTS} @ONLY
     CONTENT "execute_process(COMMAND chmod -R u=rwX,go=rX \${CPACK_TEMPORARY_DIRECTORY})\n")
include(CPack)
