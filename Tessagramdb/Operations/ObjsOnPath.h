#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Points, the clipboard's contents or the current symbol, repeated along the outline of an object.

/// The numbers of these four stand in the preferences.
enum class PathToolType { onPath = 1, alongLine = 2 };
enum class PathSource { points = 1, clipboard = 2, symbol = 3 };
enum class PathPlacement { byNumber = 1, byDistance = 2 };
enum class PathOffset { none = 1, beside = 2, alongLine = 4 };

constexpr double kMostObjsOnPath = 1e6;

struct ObjsOnPathOptions
{
    PathSource source = PathSource::points;
    PathPlacement placement = PathPlacement::byNumber;
    long number = 10;
    double distance = 72;
    bool addWidth = false; ///< the distance is the gap between the objects
    bool turn = false;     ///< with the direction of the path
    TGPointStyle pointStyle = 1;
    long pointSize = 4;
    PathOffset offsetKind = PathOffset::none;
    double offset = 18; ///< to the left of the path as it runs, and outwards from a circle

    bool operator==(const ObjsOnPathOptions&) const = default;
};

ObjsOnPathOptions GetObjsOnPathDefaults(PathToolType tool);
void SetObjsOnPathDefaults(PathToolType tool, const ObjsOnPathOptions& options);

/// Appends the objects as one group, which becomes the selection. The undo step is the caller's. False, with
/// a beep and the drawing as it was, when there is nothing to place or nowhere to place it.
bool PlaceObjsOnPath(const TGObject& path, TGObjectList list, TGPtr<TGDB> db,
                     const ObjsOnPathOptions& options);

// Each appends selected objects at the point, turned by the angle.

void AddPointToPath(TGObjectList list, TGPoint point, TGPointStyle style, long size);
/// An instance or a group, by the preference SymAsGroup.
void AddSymbolToPath(TGPtr<TGDB> db, TGObjectList list, TGPoint point, double angle);
/// What the clipboard drawing holds now, by its middle. Pasting through layers goes to those instead.
void AddClipBoardToPath(TGPtr<TGDB> db, TGObjectList list, TGPoint point, double angle);

/// The direction in which the polygon runs at the fraction t of its length; `lengths` is its BuildLTable.
double CalcPathAngle(double t, const std::vector<double>& lengths, const TGPolygonRef& polygon);

double GetCurrentSymbolWidth(TGPtr<TGDB> db);
/// Of what the clipboard drawing holds now.
double GetClipBoardWidth();
double AddUsedObjWidth(PathSource source, TGPtr<TGDB> db);
