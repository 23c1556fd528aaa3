#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

class TGDB;

enum aShowDrawType { kShowLength = 1, kShowAngle, kShowX, kShowY, kShowNumber, kShowCustom };
enum aShowLocSuffix { kNoSuffix = 0, kDeltaSuffix, kRadiusSuffix, kDiameterSuffix, kPercentSuffix };

/// Shows one or two values in the position read-out of the drawing's window, until the pointer moves again.
/// The constructor does all the work, so the object need not be kept.
struct ShowLocRec
{
    ShowLocRec(TGPtr<TGDB> db, aShowDrawType kind, const QString& text, aShowLocSuffix suffix = kNoSuffix);
    ShowLocRec(TGPtr<TGDB> db, aShowDrawType firstKind, aShowDrawType secondKind, const QString& first,
               const QString& second, aShowLocSuffix firstSuffix = kNoSuffix,
               aShowLocSuffix secondSuffix = kNoSuffix);
};

/// Shows the point in the user's coordinates.
void ShowLocationPt(TGPtr<TGDB> db, const TGPoint& point);
