#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QPoint>

class ColorWell;
class QMenu;
class TGDB;
class TGPickboard;

/// A new item for a procedural tool, in that group of the palette. Null without a palette.
TGPickboardItemRef AddToolToPalette(unsigned long position, TGToolID id, TGToolType type,
                                    const std::shared_ptr<TGPickboard>& palette, const QString& name,
                                    short = 0);

/// Runs the options procedure of the current tool, if it has one.
void CallCurrentToolDialog(TGPtr<TGDB> db);
/// Takes the hover feedback off the screen.
void FernClearTickle(TGPtr<TGDB> db);

/// The number of selected objects that tools keep may be out of date. Only tools set and clear it.
extern bool gCheckSelection;

/// A long operation that shows the busy cursor.
struct aCursorInfo
{
    long cursorID = 0;
    double startTime = 0;
};
/// Cheap enough for every object, and delivers no events. The tool's next cursor ends it.
void SpinBeachBall(aCursorInfo& progress);

Platform::Color RGBtoNSColor(RGBColor color);
RGBColor RGBfromColorWell(const ColorWell* well);

// Retired: there are no numbered menus any more. Each logs a fault; nothing is found or chosen.
QMenu* InsertPopup(short id);
bool DoTrackPopUp(QMenu* menu, QPoint where, short& item);
void KillPopup(short id, QMenu* menu);
