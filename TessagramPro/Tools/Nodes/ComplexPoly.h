#pragma once

#include "TessagramPro/Tools/Nodes/NodeEditor.h"

/// Polygons, lines and rectangles.
bool CanPolyEdit(const TGObject& object);
inline constexpr const char* kPolyEditTakes =
    "Works on polygons, lines and rectangles. Alt+Shift-click a shape or a curve to convert it to a polygon";

/// Edits the corners of polygons, and of lines and rectangles, which become polygons with the first change.
class ComplexPoly : public NodeEditor
{
public:
    explicit ComplexPoly(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr);

    /// It draws nothing new.
    bool ToolDraw(TGPoint) override { return true; }

protected:
    bool TakeObject(TGObject& object) override;
    /// Two points are a line.
    void ReviewMainObject() override;
};

/// Draws and edits the points that steer a smooth polygon. Its curve is seen and hit, but only points are
/// moved.
class ComplexBSpline : public NodeEditor
{
public:
    explicit ComplexBSpline(TGPtr<TGDB> db);

    bool ToolDraw(TGPoint click) override;

protected:
    bool TakeObject(TGObject& object) override;
    std::optional<size_t> PickLeg(const TGPoint& where) const override;
};
