#pragma once

#include "TessagramDoorsWindows/Doors/DoorSettings.h"
#include "TessagramDoorsWindows/Walls/OpeningJob.h"
#include "TessagramDoorsWindows/Walls/WallFlipRec.h"

struct DoorFlipRec : WallFlipRec
{
    using WallFlipRec::WallFlipRec;

    bool FlipRt = false; ///< the hinge is at the far end of the wall frame
};

/// Turns door settings into objects.
class DoorJob : public OpeningJob
{
public:
    /// At the drawing's scale. The wall stays as it is.
    void Set(TGPtr<TGDB> db, const aDoorSet& settings);
    void Reset(TGPtr<TGDB> db, const aDoorSet& settings) { Set(db, settings); }
    /// In a wall of its own, at the scale that fills a view of that width.
    void GetSampleDoorInfo(const aDoorSet& settings, double size);

    const aDoorSet& Settings() const { return mSet; }
    double Span() const { return mSet.DoorWide; }
    double GetHalfSpan() const { return Span() / 2; }
    double GetFrameStep() const { return mInch / 2; }
    bool TrimsWall() const { return mSet.TrimWall && mCanBeCut; }
    /// It has one leaf, which can change hands.
    bool Single() const { return mSet.DoorType <= kPocketDoor && !Pair(); }
    /// The middles of the frame's two faces.
    void GetDoorC1C2(TGPoint& first, TGPoint& second) const;

    /// The door on its wall, as Walls/WallCutting.h takes it. The list has to be empty.
    void GetDoorStuff(const DoorFlipRec& flip, TGObjectList& out) const;
    /// The sample, with its wall, as one group.
    void GetOurDoors(TGPoint origin, TGObjectList& out) const;

private:
    void SetScaled(const aDoorSet& settings, double scale);
    bool Pair() const { return mSet.NbrDoors > 1; }
    double LeafLength() const { return Pair() ? GetHalfSpan() : Span(); }
    /// The thickness by which panels and pockets are spaced; never 0.
    double PanelPitch() const;
    /// Box and wrap-around frames stand out of both faces.
    bool FrameStandsOut() const { return mSet.Frame >= kBoxFrame; }
    // Across the wall: where the frame begins, at the door's side, where it ends, and its middle.
    double NearFace() const { return mSet.DoDepth ? mSet.Setback : 0; }
    double FarFace() const { return mSet.DoDepth ? mSet.Setback + mSet.Depth : mWallThickness; }
    double FrameMiddle() const { return (NearFace() + FarFace()) / 2; }

    // The wall and the sills
    /// From the opening's middle to where the wall ends.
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
    /// The frame's side towards the opening, from one v to another, with its stop.
    std::vector<TGPoint> Jamb(double from, double to) const;
    std::vector<TGPoint> Pocket() const;

    /// For the tools that take the door as a whole, or for closed (Tessagramdb/Object/HingedDoors.h).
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
    /// It stands at the hinge, as far open as the settings say, but at most at a right angle.
    TGObject OpenLeaf(double length) const;
    TGObject Swing(const TGObject& leaf) const;
    /// For a pair its mirror image too.
    void AppendPerLeaf(const TGObject& left, TGObjectList& list) const;

    aDoorSet mSet;
};
