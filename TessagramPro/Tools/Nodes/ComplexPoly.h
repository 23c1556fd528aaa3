#pragma once

#include "TessagramPro/Tools/Nodes/NodeEditor.h"

/// Whether the object can be edited as a polygon: polygons, lines and rectangles can.
bool CanPolyEdit(const TGObject& object);
inline constexpr const char* kPolyEditTakes =
    "Works on polygons, lines and rectangles. Alt+Shift-click a shape or a curve to convert it to a polygon";

/// Edits the corners of polygons. Lines and rectangles become polygons with the first change.
class ComplexPoly : public NodeEditor
{
public:
    explicit ComplexPoly(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr);

    /// This editor doesn't draw new objects.
    bool ToolDraw(TGPoint) override { return true; }

protected:
    bool TakeObject(TGObject& object) override;
    /// Converts a polygon with two points to a line.
    void ReviewMainObject() override;
};

/// Draws and edits the control points of a smooth polygon. The curve can be hit, but only its points move.
class ComplexBSpline : public NodeEditor
{
public:
    explicit ComplexBSpline(TGPtr<TGDB> db);

    bool ToolDraw(TGPoint click) override;

protected:
    bool TakeObject(TGObject& object) override;
    std::optional<size_t> PickLeg(const TGPoint& where) const override;
};
