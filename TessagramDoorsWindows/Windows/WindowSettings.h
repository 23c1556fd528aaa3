#pragma once

#include "TessagramPro/Operations/SmartLayer.h"

class TGStreamBase;

enum aPaneType : qint32 { kSinglePane, kDoublePane };
enum aSillType : qint32 { kNoWindowSill, kFlushWindowSill, kProjectedSill, kProjectedBothSides };

/// All that shapes a window. Lengths are those of the building, in points.
struct aWindSet : SettingsRecord<aWindSet>
{
    static constexpr short kMostPanes = 100;

    bool Intrctive = false; ///< it fills the wall from end to end, and the pointer chooses the panes
    short NbrPanes = 1;
    aPaneType PaneType = kSinglePane;
    double WindWide = 36 * 72;
    bool DoSetback = false; ///< the frame stands back from its face, and has a depth of its own then
    bool DoDepth = false;
    double Depth = 4 * 72;
    double Setback = 1 * 72;
    double FrameWide = 2 * 72; ///< of mullions too
    double FromWall = 2 * 72;  ///< kept from the wall's ends
    aSillType SillType = kFlushWindowSill;
    double Overhang = 2 * 72;
    bool TrimWall = true; ///< otherwise its lines are covered

    bool CanFlipSill() const { return SillType == kProjectedSill; }
    bool SillProjects() const { return SillType >= kProjectedSill; }
    /// Otherwise the frame is as deep as the wall.
    bool HasOwnDepth() const { return DoSetback || DoDepth; }

    void Keys(SettingKeys& key);
    // The form of a named setup.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

    bool operator==(const aWindSet&) const = default;
};

extern aWindSet gWindSet;
extern aSmartLayer gWindOptions;
/// Whether the two are saved when the program ends.
extern bool gRememberWindows;
