#pragma once

#include "TessagramDoorsWindows/Doors/DoorSettings.h"
#include "TessagramDoorsWindows/Walls/OpeningJob.h"
#include "TessagramDoorsWindows/Walls/WallFlipRec.h"

struct DoorFlipRec : WallFlipRec
{
    using WallFlipRec::WallFlipRec;

    bool FlipRt = false; ///< the hinge is at the far end along the wall
};

/// Converts door settings to objects.
class DoorJob : public OpeningJob
{
public:
    /// Uses the drawing's scale, and keeps the wall.
    void Set(TGPtr<TGDB> db, const aDoorSet& settings);
    void Reset(TGPtr<TGDB> db, const aDoorSet& settings) { Set(db, settings); }
    /// For a sample with a wall of its own, scaled to fill a view of this width.
    void GetSampleDoorInfo(const aDoorSet& settings, double size);

    const aDoorSet& Settings() const { return mSet; }
    double Span() const { return mSet.DoorWide; }
    double GetHalfSpan() const { return Span() / 2; }
    double GetFrameStep() const { return mInch / 2; }
    bool TrimsWall() const { return mSet.TrimWall && mCanBeCut; }
    /// Whether the door has a single leaf, whose hinge can be on either side.
    bool Single() const { return mSet.DoorType <= kPocketDoor && !Pair(); }
    /// Returns the centers of the frame's two faces.
    void GetDoorC1C2(TGPoint& first, TGPoint& second) const;

    /// Returns the door on its wall, in the form that Walls/WallCutting.h requires. The list must be empty.
    void GetDoorStuff(const DoorFlipRec& flip, TGObjectList& out) const;
    /// Returns the sample and its wall as one group.
    void GetOurDoors(TGPoint origin, TGObjectList& out) const;

private:
    void SetScaled(const aDoorSet& settings, double scale);
    bool Pair() const { return mSet.NbrDoors > 1; }
    double LeafLength() const { return Pair() ? GetHalfSpan() : Span(); }
    /// The thickness that sets the distance of panels and the size of pockets; never 0.
    double PanelPitch() const;
    /// Box and wrap-around frames extend beyond both faces.
    bool FrameStandsOut() const { return mSet.Frame >= kBoxFrame; }
    // Distances across the wall: where the frame begins, on the side of the door, where it ends, and its
    // middle.
    double NearFace() const { return mSet.DoDepth ? mSet.Setback : 0; }
    double FarFace() const { return mSet.DoDepth ? mSet.Setback + mSet.Depth : mWallThickness; }
    double FrameMiddle() const { return (NearFace() + FarFace()) / 2; }

    // The wall and the sills
    /// The distance from the middle of the opening to the end of the wall.
    double HalfCut() const;
    void DrawCoverUp(TGObjectList& list) const;
    void DrawCutLines(TGObjectList& list) const;
    void DrawBackLines(TGObjectList& list) const;
    void DrawDoorSills(TGObjectList& list) const;
    TGObject AdoptOldAttr(TGObjectType kind) const;

    // DoorFrames.cpp
    void DrawDoorFrames(TGObjectList& main, TGObjectList& trim) const;
    TGObject LeftFrame(bool pocket) const;
    TGObject DrawPlainFrame(bool pocket) const;
    TGObject DrawBoxFrame() const;
    TGObject DrawWrapFrame() const;
    TGObject DrawDepthFrame() const;
    bool HasStop() const { return mSet.HasStop && mSet.StopRelevant(); }
    /// The side of the frame toward the opening, from one v to another, including its stop.
    std::vector<TGPoint> Jamb(double from, double to) const;
    std::vector<TGPoint> Pocket() const;

    /// Marks the hinges for tools that treat the door as one piece, or as closed
    /// (Tessagramdb/Object/HingedDoors.h).
    void MarkHinges(TGObject& door) const;

    // DoorLeaves.cpp
    void DrawDoors(TGObjectList& list) const;
    void DrawHingeDoor(TGObjectList& list) const;
    void DrawBifoldDoor(TGObjectList& list) const;
    void DrawPocketDoor(TGObjectList& list) const;
    void DrawSlideDoor(TGObjectList& list) const;
    void DrawOverheadDoor(TGObjectList& list) const;
    void SetDoorAttr(TGObject& leaf) const;
    void SetThinDoorAttr(TGObject& leaf) const;
    TGObject NewLeaf() const;
    TGPoint Hinge() const { return {-GetHalfSpan(), NearFace()}; }
    /// The leaf at its hinge, open by the angle in the settings, but no more than 90°.
    TGObject OpenLeaf(double length) const;
    TGObject Swing(const TGObject& leaf) const;
    /// For a pair, also appends the mirror image.
    void AppendPerLeaf(const TGObject& left, TGObjectList& list) const;

    aDoorSet mSet;
};
