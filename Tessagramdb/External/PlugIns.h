#pragma once

#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

class QUrl;

// A plug-in is a shared library in a folder "PlugIns" that links the program's own libraries. It exports the
// functions below; the last three are optional. Its resources are found under the name of its file:
// ":/DwgExchange".
//
//     int XTNLVersion();                        // 1
//     std::string XTNLIdentifier();             // a UUID
//     std::string XTNLVendorID();               // a UUID
//     long XTNLInitializeParam(TGExternal*);    // registers everything it brings
//     std::string XTNLVendorName();
//     long XTNLDidFinishLaunchingNotification();
//     long XTNLInitialize();                    // the older form of XTNLInitializeParam

/// The vendor of the program and of the plug-ins that come with it.
inline constexpr TGUUID kTessagramVendorID = TGUUID::Literal("c3f5d1a8-27be-4e0b-9a54-61d2f0b7e943");

/// Loads the plug-ins that come with the program, then those beside the program. A plug-in that fails to load
/// is logged and skipped.
void LoadPlugIns();
/// Loads the plug-ins of one folder, in alphabetical order.
void LoadPlugIns(const QString& folder, bool withSubfolders);

/// Loads one plug-in, which stays loaded for as long as the program runs. Throws std::invalid_argument if the
/// file is not a plug-in, or not one for this version.
void loadXTNLWithURL(const QUrl& file);

/// Tells the plug-ins, in the order of loading, that the program has started.
void TellPlugInsOfLaunch();

/// Posted after each closed drawing and when the program quits, so that a crash loses few settings. Whoever
/// has settings, also a plug-in, saves them then.
inline const QString kSaveSettingsNotification = QStringLiteral("TGSaveSettingsNotification");
