#pragma once

#include "TessagramPro/Tools/Arcs/ThreePointDraw.h"
#include "TessagramPro/Typing/CoupledEdits.h"

/// Sets the arc from `start` to `end`, or an empty object if the points are on one line.
void SetArcThrough(TGPoint start, TGPoint through, TGPoint end, TGObject& arc);

/// Draws a circle through three points. Each of them can be typed.
class CircleDraw3Pts : public ThreePointDraw
{
public:
    explicit CircleDraw3Pts(TGPtr<TGDB> db) : ThreePointDraw(db), mEdit(db) {}

protected:
    void InitOurObject() override;
    void SetOurObject() override;
    void DrawOurObject(TGStrokeworks* env) const override;
    void NewObjMouse3() override { mLoop.NewTGMouse(mPt3); }

    void SetUpLineEdit() override { mEdit.SetUpPoint(); }
    void ShowLineInfo() override;
    bool EditLineInfo() override { return mEdit.EditPoint(mPt2); }
    void SetUpObjectEdit() override { mEdit.SetUpPoint(); }
    void ShowObjectInfo() override;
    bool EditObjectInfo() override;

    FernArcChordEdit mEdit;
};

/// Draws an arc from the first point through the second to the third.
class ArcDraw3Pts : public CircleDraw3Pts
{
public:
    using CircleDraw3Pts::CircleDraw3Pts;

protected:
    void InitOurObject() override { ThreePointDraw::InitOurObject(); }
    void SetOurObject() override;
};

/// Draws an arc over a chord, the line between the first two points. The third point sets the height of the
/// arc, or lies on it.
class ArcDrawByChord : public ArcDraw3Pts
{
public:
    using ArcDraw3Pts::ArcDraw3Pts;

protected:
    void DrawOurLine(TGStrokeworks* env) const override;
    void NewLineMouse(Phase phase) override;
    void FinishOurLine() override { mPt1 = ChordStart(); }
    void SetOurObject() override;
    void DrawOurObject(TGStrokeworks* env) const override { ThreePointDraw::DrawOurObject(env); }
    void NewObjMouse3() override { mLoop.NewTGMouseO(mOnBisector, mPt3); }

    void SetUpLineEdit() override;
    void ShowLineInfo() override;
    bool EditLineInfo() override;
    void SetUpObjectEdit() override;
    void ShowObjectInfo() override;
    bool EditObjectInfo() override;

private:
    TGPoint ChordStart() const { return mFromCentre ? mPt1 * 2 - mPt2 : mPt1; }
    double Height() const;

    bool mFromCentre = false;
    bool mOnBisector = true;
};
