#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

class TGDB;

// Zooming by pointing: a frame shows what a click would bring into view, and a drag names a rectangle. The
// zoomer goes round from the whole drawing to normal size (twice that with Shift) and back; in it a double
// click gives the previous view.

/// The plug-in of the advanced tools, and the numbers of its commands whose keys work inside a tool.
inline constexpr TGUUID FernworksXID = TGUUID::Literal("4665726e-9bcb-11ec-b4e7-787b8abf1d03");
enum : long { kFernZoomInCommand = 1, kFernNormalSizeCommand = 2, kZoomerCommand = 3 };

/// Command and Option, with or without Shift, and no other key.
bool ZoomerChordIsHeld();

enum class ZoomerLasts { untilClick, whileKeysAreHeld };
void DoZoomer(TGPtr<TGDB> db, ZoomerLasts lasts);

// On the active drawing. The arguments are those that every command of a plug-in gets.

/// While the chord is held.
bool Zoomer();
/// While the keys that gave the command are held.
bool DoZoomerCommand(const QString& = {}, long = 0);
/// To twice the zoom, or four times with Option.
bool FernZoomIn(const QString& = {}, long = 0);
/// From nearer at once; from farther by pointing, and to twice normal size with Option.
bool FernNormalSize(const QString& = {}, long = 0);
