#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Settings/ToolSettings.h"

// Smooth curves through given points: Bezier paths whose handles are computed from the nodes.

enum aSplineType : qint32 { kSkewSpline = 0, kStdSpline = 1, kSimpSpline = 2 };

/// The handles at an end of an open spline: no outer handle, none at all, or an outer handle that mirrors the
/// inner one.
enum aEndEffect : qint32 { kFreeEnd = 0, kCornerEnd = 1, kMirrorEnd = 2 };

/// Computes the handles of the path's nodes, which do not move. Does nothing for fewer than three nodes or an
/// unknown type.
void SplineBezPts(const aSplineRec& settings, TGPolygonRef path, bool closed);

/// The position of a segment: the first, one that is followed by another, or the last of an open spline.
enum aPhase : qint32 { kFirstSeg = 0, kMidSeg = 1, kLastSeg = 2 };

/// How the path turns at a node.
enum aSplineDir : qint32 { kTurnRight = 0, kStraight = 1, kTurnLeft = 2, kReverse = 3 };

/// Computes one segment after the other. A segment runs from A to D with the control points B and C, and N is
/// the node after D. The tangent at D is reused at A of the next segment.
class aSpline
{
public:
    aSpline(const aSplineRec& settings, bool isClosed) : closed(isClosed), rec(settings) {}

    const TGPoint& A() const { return a; }
    const TGPoint& B() const { return b; }
    const TGPoint& C() const { return c; }
    const TGPoint& D() const { return d; }
    const TGPoint& AA() const { return aa; } // the outer handles of the whole spline
    const TGPoint& DD() const { return dd; }
    void SetA(const TGPoint& point) { a = point; }
    void SetD(const TGPoint& point) { d = point; }
    void SetN(const TGPoint& point) { n = point; }
    void SetAA(const TGPoint& point) { aa = point; }
    void SetDD(const TGPoint& point) { dd = point; }
    /// Sets the node before A. Call this before the first segment.
    void SetNextLastPt(const TGPoint& point) { prevPt = point; }

    void StepForward();
    void CalcSpline(aPhase phase);

private:
    /// The chords at D, and how the path turns there.
    struct Corner
    {
        double angAD, lenAD, angAN, lenAN, angND;
        aSplineDir dir;
        bool acute;

        bool Turns() const { return dir == kTurnRight || dir == kTurnLeft; }
        double HalfWay() const; // the tangent that bisects the corner
    };
    Corner CornerAtD(aPhase phase) const;
    void BeginAt(const Corner& corner);
    void CalcSplineB(aPhase phase, double handle);
    void CalcSplineC(aPhase phase, double handle);
    void Finish(aPhase phase, const Corner& corner);

    void CalcSimpSpline(aPhase phase, const Corner& corner);
    double CalcSimpTangent(const Corner& corner) const;
    double CalcSimpSplineH1(const Corner& corner) const;
    double CalcSimpSplineH2(const Corner& corner) const;

    void CalcStdSpline(aPhase phase, const Corner& corner);
    bool CalcStdTangentAtLastNode(const Corner& corner);
    double CalcStdSplineH1(bool onCircle, const Corner& corner) const;
    double CalcStdSplineH2(bool onCircle, const Corner& corner) const;

    void CalcSkewedSpline(aPhase phase, const Corner& corner);
    bool GoesOnTurning(const Corner& corner) const { return corner.Turns() && corner.dir == dir; }
    double CalcSkewedSplineH1(aPhase phase, const Corner& corner) const;
    double CalcSkewedSplineH2(double h1, const Corner& corner, const TGPoint& cut) const;

    TGPoint a, b, c, d, prevPt, n, aa, dd;
    double angA = 0, angD = 0;
    bool sharp = false; // the corner at A is acute
    aSplineDir dir = kStraight;
    bool closed;
    double savedHandle = 0; // the second handle of the previous segment
    aSplineRec rec;
};
