#pragma once

#include "QuorCommon/TGPtr.h"

class TGCollection;
class TGDB;

// Settings that old versions stored as items of the drawing's collection. Items that are missing or have a
// different size are ignored.

/// Settings for snapping and for showing the drawing, up to stream version 44.
void GetSnapInformation(TGPtr<TGDB> db, const TGCollection& collection, long version);
/// Up to version 42.
void GetDeeperZoomInfo(TGPtr<TGDB> db, const TGCollection& collection);
void GetNudgeAccuracy(TGPtr<TGDB> db, const TGCollection& collection, long version);
/// Up to version 43.
void GetBlackBackground(TGPtr<TGDB> db, const TGCollection& collection);
/// Up to version 46. Removes the item.
void GetHatchesFromCollection(TGPtr<TGDB> db, TGCollection& collection, long version);

/// Removes the items that current files store elsewhere.
void RemoveObsoleteCollections(TGCollection& collection);
