#pragma once

#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

class QUrl;

// A plug-in is a shared library in a folder "PlugIns". It exports these functions, of which the last three
// may be missing, and links the program's own libraries. Its resources lie under its file's name:
// ":/DwgExchange".
//
//     int XTNLVersion();                        // 1
//     std::string XTNLIdentifier();             // a UUID
//     std::string XTNLVendorID();               // a UUID
//     long XTNLInitializeParam(TGExternal*);    // registers everything it brings
//     std::string XTNLVendorName();
//     long XTNLDidFinishLaunchingNotification();
//     long XTNLInitialize();                    // the older form of XTNLInitializeParam

/// What the program and the plug-ins that come with it give as their vendor.
inline constexpr TGUUID kTessagramVendorID = TGUUID::Literal("c3f5d1a8-27be-4e0b-9a54-61d2f0b7e943");

/// Loads those that came with the program, then those that lie beside it. One that fails is logged and left
/// out.
void LoadPlugIns();
/// Those of one folder, in the order of their names.
void LoadPlugIns(const QString& folder, bool withSubfolders);

/// Loads one plug-in, which then stays for as long as the program runs. Throws std::invalid_argument when it
/// is none, or none for this version.
void loadXTNLWithURL(const QUrl& file);

/// Tells them, in the order of loading, that the program is up.
void TellPlugInsOfLaunch();
