#include "Tessagramdb/Geometry/Pieces.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/PathObjects.h"

using T = TGObjectType;

void Pieces::AddLine(const TGPoint& start, const TGPoint& end)
{
    if (SamePoint(start, end))
        return;
    TGObject line(T::line);
    line.SetLinePts(start, end);
    Add(line);
}

void Pieces::AddArc(double start, double sweep)
{
    const TGRect ellipse = mWhole.UnRtRect();
    const double radius = std::max(ellipse.Width(), ellipse.Height()) / 2;
    if (!(radius * std::abs(sweep) >= kCoincidence))
        return;
    const bool turned = mWhole.WhatObjInSet(T::rtArc, T::rOval);
    TGObject arc(turned ? T::rtArc : T::arc);
    arc.SetUnRtRect(ellipse);
    arc.SetRotationAngle(turned ? mWhole.RotationAngle() : 0);
    MakeAnglePositive(start);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    Add(arc);
}

void Pieces::AddStretchOfArc(double from, double to)
{
    if (mWhole.ArcAngle() < 0)
        std::swap(from, to);
    AddArc(ArcSpan(mWhole).low + from, to - from);
}

void Pieces::AddPath(const TGPath& path)
{
    TGObject piece;
    if (SamePoint(path.Bounds().Size(), {}) || !PathToObj(path, piece))
        return;
    OptimizeBez(piece);
    Add(piece);
}

void Pieces::AddUntouched(const std::vector<TGPath>& subpaths)
{
    TGPath path;
    for (const TGPath& subpath : subpaths)
        AddSubpaths(subpath, path);
    if (path.Length() < kCoincidence)
        return;
    TGObject rest(T::kPath);
    rest.SetPath(path);
    Add(rest);
}

void Pieces::Add(TGObject piece)
{
    piece.SetAttributeRef(mWhole.AttributeRef());
    piece.Select();
    mPieces.push_back(piece);
}

std::vector<TGPath> OutlinesOf(const TGObject& object)
{
    if (object.ObjectType() == T::kPath)
        return Subpaths(object.Path());
    TGPath path;
    return ObjToPath(object, path) ? std::vector{path} : std::vector<TGPath>();
}
