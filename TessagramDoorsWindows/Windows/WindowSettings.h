#pragma once

#include "TessagramPro/Operations/SmartLayer.h"

class TGStreamBase;

enum aPaneType : qint32 { kSinglePane, kDoublePane };
enum aSillType : qint32 { kNoWindowSill, kFlushWindowSill, kProjectedSill, kProjectedBothSides };

/// All settings of a window. Lengths are real-world lengths, in points.
struct aWindSet : SettingsRecord<aWindSet>
{
    static constexpr short kMostPanes = 100;

    bool Intrctive = false; ///< fills the wall from end to end; the pointer sets the number of panes
    short NbrPanes = 1;
    aPaneType PaneType = kSinglePane;
    double WindWide = 36 * 72;
    bool DoSetback = false; ///< the frame is set back from its face, and then has its own depth
    bool DoDepth = false;
    double Depth = 4 * 72;
    double Setback = 1 * 72;
    double FrameWide = 2 * 72; ///< also for mullions
    double FromWall = 2 * 72;  ///< minimum distance from the ends of the wall
    aSillType SillType = kFlushWindowSill;
    double Overhang = 2 * 72;
    bool TrimWall = true; ///< cuts the lines of the wall; otherwise covers them

    bool CanFlipSill() const { return SillType == kProjectedSill; }
    bool SillProjects() const { return SillType >= kProjectedSill; }
    /// Otherwise the frame is as deep as the wall.
    bool HasOwnDepth() const { return DoSetback || DoDepth; }

    void Keys(SettingKeys& key);
    // For named setups.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

    bool operator==(const aWindSet&) const = default;
};

extern aWindSet gWindSet;
extern aSmartLayer gWindOptions;
/// Whether gWindSet and gWindOptions are saved when the program ends.
extern bool gRememberWindows;
