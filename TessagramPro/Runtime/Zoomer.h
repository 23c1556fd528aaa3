#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

class TGDB;

// Zooming with the pointer. A frame shows what a click would make visible, and a drag selects the area to
// zoom to. Clicks with the zoomer switch between the whole drawing and actual size (with Shift, twice that).
// A double click restores the previous view.

/// The plug-in of the advanced tools, and the numbers of its commands whose shortcuts also work while a tool
/// is running.
inline constexpr TGUUID FernworksXID = TGUUID::Literal("4665726e-9bcb-11ec-b4e7-787b8abf1d03");
enum : long { kFernZoomInCommand = 1, kFernNormalSizeCommand = 2, kZoomerCommand = 3 };

/// Whether Ctrl and Alt are held, with or without Shift, and no other key.
bool ZoomerChordIsHeld();

enum class ZoomerLasts { untilClick, whileKeysAreHeld };
void DoZoomer(TGPtr<TGDB> db, ZoomerLasts lasts);

// Commands for the active drawing. Their parameters are those of every plug-in command, and are ignored.

/// Runs the zoomer as long as its keys are held (see ZoomerChordIsHeld).
bool Zoomer();
/// Runs the zoomer as long as the shortcut of the command is held.
bool DoZoomerCommand(const QString& = {}, long = 0);
/// Lets the user point, and zooms in there by a factor of two, or four with Alt.
bool FernZoomIn(const QString& = {}, long = 0);
/// Zooms out to actual size at once. If the view is smaller than that, lets the user point, and zooms in
/// there to actual size, or twice that with Alt.
bool FernNormalSize(const QString& = {}, long = 0);
