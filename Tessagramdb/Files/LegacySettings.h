#pragma once

#include "QuorCommon/TGPtr.h"

class TGCollection;
class TGDB;

// Settings that old versions kept as items of the drawing's collection. Items that are missing or of another
// size change nothing.

/// How to snap and to show the drawing; up to stream version 44.
void GetSnapInformation(TGPtr<TGDB> db, const TGCollection& collection, long version);
/// Up to version 42.
void GetDeeperZoomInfo(TGPtr<TGDB> db, const TGCollection& collection);
void GetNudgeAccuracy(TGPtr<TGDB> db, const TGCollection& collection, long version);
/// Up to version 43.
void GetBlackBackground(TGPtr<TGDB> db, const TGCollection& collection);
/// Up to version 46. Takes the item out.
void GetHatchesFromCollection(TGPtr<TGDB> db, TGCollection& collection, long version);

/// Takes out what stands elsewhere in present files.
void RemoveObsoleteCollections(TGCollection& collection);
