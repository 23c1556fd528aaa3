#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Nodes/NodeEditor.h"

/// Whether the object has an outline that a path can follow.
bool CanPenEdit(const TGObject& object);
/// Converts such an object to a path. It stays the same object.
bool BecomePath(TGObject& object);

/// Draws a Bezier path node by node: a click adds a corner, a drag pulls out its control points. Also edits
/// the path of any outline.
class ComplexPen : public NodeEditor
{
public:
    ComplexPen(const PenSettingsRec& penSettings, TGPtr<TGDB> db);

    bool ToolDraw(TGPoint click) override;

protected:
    bool TakeObject(TGObject& object) override;
    void PlaceNewNode(PathNode& node, const Growth& growth, const DragPoint& at) override;

    bool HasControl(size_t index, PathControl control) const override;
    void DragControl(size_t index, PathControl control) override;
    void MoveLeg(size_t leg, const TGPoint& where) override;
    void TugOnLeg(size_t leg, const TGPoint& where) override;
    QCursor CursorOfTug() const override;

    void PressNode(size_t index) override;
    void PressControl(const PathHit& hit) override;
    void AddVertex(size_t leg, const TGPoint& where) override;
    QCursor CursorWithOption(const PathHit& handle) const override;

private:
    /// The direction of a new node's first control point if the node is on an object that the path leaves
    /// perpendicular or tangent.
    struct Guide
    {
        TGPoint node;
        TGPoint direction; ///< of the control point; null if it is free
    };
    Guide GuideAt(const TGPoint& node) const;

    void AimControl(const TGPoint& node, bool shift, TGPoint& control);
    /// Whether a press converts the node, and doesn't drag it.
    bool ConvertsNode(size_t index) const;

    const PenSettingsRec settings;
    std::optional<Guide> mGuide;
};
