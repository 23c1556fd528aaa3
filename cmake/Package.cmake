# The Debian package:  cd build/release && cpack -G DEB
#
# The libraries it needs are found by dpkg-shlibdeps. What the program loads or starts by name is listed here.
set(CPACK_PACKAGE_NAME tessagram)
set(CPACK_PACKAGE_CONTACT "Tessagram <support@tessagram.invalid>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Draw plans, elevations, details and parts at a scale")
set(CPACK_PACKAGE_DESCRIPTION "Tessagram is a drafting program for architects and mechanical engineers.")
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION graphics)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS_PRIVATE_DIRS ${CMAKE_BINARY_DIR}/lib)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "qt6-image-formats-plugins")
# Since Debian 13 the toolkit reads SVG pictures by a package of its own.
if(Qt6_VERSION VERSION_GREATER_EQUAL 6.8)
    string(APPEND CPACK_DEBIAN_PACKAGE_DEPENDS ", qt6-svg-plugins")
endif()
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS
    "fonts-dejavu-core, fonts-liberation2, fonts-urw-base35, ghostscript, hunspell-en-us, libcanberra-pulse, qt6-wayland")
set(CPACK_STRIP_FILES ON)
# Staged under DESTDIR, so that the desktop's caches of this computer are left alone.
set(CPACK_SET_DESTDIR ON)
set(CPACK_INSTALL_PREFIX /usr)
include(CPack)
