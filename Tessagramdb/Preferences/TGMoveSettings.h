#pragma once

#include "QuorCommon/TGPoint.h"

#include <QVariantMap>

#include <vector>

enum class TGMoveMode : quint32 {
    absolute = 0, // to the point
    relative = 1, // by the point's coordinates
    byAngle = 2,  // the same, shown as a length and an angle
};

/// One move in the object inspector.
class TGMoveData
{
public:
    TGMoveData() = default;
    TGMoveData(const TGPoint& point, TGMoveMode mode) : mPoint(point), mMode(mode) {}
    explicit TGMoveData(const QVariantMap& dictionary);
    operator QVariantMap() const;

    TGPoint& Pt() { return mPoint; }
    const TGPoint& Pt() const { return mPoint; }
    TGMoveMode& Mode() { return mMode; }
    TGMoveMode Mode() const { return mMode; }

    bool operator==(const TGMoveData&) const = default;

private:
    TGPoint mPoint;
    TGMoveMode mMode = TGMoveMode::relative;
};

/// The move that is being edited and the previous moves, the newest first. Stored as the preference
/// MoveSettings.
class TGMoveSettings
{
public:
    TGMoveSettings() = default;
    explicit TGMoveSettings(const QVariantMap& dictionary);
    operator QVariantMap() const;

    TGMoveData& Current() { return mCurrent; }
    const TGMoveData& Current() const { return mCurrent; }
    std::vector<TGMoveData>& Recents() { return mRecents; }
    const std::vector<TGMoveData>& Recents() const { return mRecents; }

private:
    TGMoveData mCurrent;
    std::vector<TGMoveData> mRecents;
};
