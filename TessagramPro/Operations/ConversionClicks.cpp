/*
 * Replaces a clicked object by one or more new ones made from it. The three shape functions only
 * describe their conversion to DoConvertShape, which goes through DoConvertObject to
 * DoConvertObjects, where picking, undo and replacement take place. A converter refuses an object
 * by an empty result, and the drawing is not changed before that result is known. DrawOrConvert
 * chooses between drawing and converting by the modifier keys.
 */
#include "TessagramPro/Operations/ConversionClicks.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <ranges>

using enum TGObjectType;

namespace {

// Only the attributes, the unrotated frame and the rotation are carried over. With
// DoConvertToRect, an oval rotated by 30 degrees becomes a rtRect with the same rotation, and one
// with rotation 0 a plain rect. The finish function runs last, on an otherwise complete shape.
TGObject Converted(const TGObject& source, const ShapeConversion& conversion)
{
    const double rotation = source.RotationAngle();
    TGObject shape(rotation == 0 ? conversion.unturned : conversion.turned);
    shape.SetAttributeRef(source.AttributeRef());
    shape.SetUnRtRect(source.UnRtRect());
    if (rotation != 0)
        shape.SetRotationAngle(rotation);
    if (conversion.finish)
        conversion.finish(shape);
    return shape;
}

void MakeWholeTurn(TGObject& shape)
{
    SetStartAngle(0, shape);
    SetArcAngle(360, shape);
}

} // namespace

bool DoConvertObjects(TGPtr<TGDB> db, TGPoint where,
                      const std::function<std::vector<TGObject>(const TGObject&)>& convert)
{
    TGObjectSpec picked;
    if (!PickOneObjS(db, where, picked))
        return MissedPick(db, where);
    std::vector<TGObject> converted;
    // If the tool may not change the object, the vector stays empty, and the branch below handles
    // this together with a refusal by the converter.
    if (ToolMayChange(picked)) {
        const StLayerOfList layer(db, picked.List()); // a dimension uses the scale of the source's layer
        converted = convert(*picked);
    }
    if (converted.empty()) {
        BMU::TGSysBeep(1);
        SayWhyNotTaken(db, picked, ToolMayChange(picked) ? u"This object can't be converted"_qs : QString());
        return false;
    }
    PlayPickSound();
    DelayTillMouseUp();
    // Tested after the wait for the mouse button, so that a drawing that is gone by then is not
    // touched.
    if (!db)
        return false;

    db->SetUndo();
    db->UnselectAll();
    // The source is kept by pointer, since each insertion at its place moves it one place further.
    TGObject* const source = picked;
    const long place = picked.Index();
    // Each object pushes the previous ones forward, so the reverse order restores that of the
    // vector. For A, B, C at place 4, C goes in first and A last, which leaves A at 4, B at 5, C
    // at 6 and the source at 7.
    for (const TGObject& object : converted | std::views::reverse)
        SelectCheckInval(db, picked.List().Insert(db, place, object));
    // Must precede the deletion, while the source can still tell which area to repaint.
    db->InvalObject(source);
    DeleteUObj(db, source);
    return true;
}

bool DoConvertObject(TGPtr<TGDB> db, TGPoint where, const std::function<TGObject(const TGObject&)>& convert)
{
    return DoConvertObjects(db, where, [&](const TGObject& source) {
        const TGObject converted = convert(source);
        // Without this test, an empty object would replace the source instead of counting as a
        // refusal.
        return converted.EmptyObject() ? std::vector<TGObject>() : std::vector{converted};
    });
}

bool DrawOrConvert(const std::function<bool()>& draw, const std::function<bool()>& convert)
{
    switch (KeysOfPress()) {
    case kNoModKeys:
    case kOptionOnly:
    case kCommandOnly:
        return draw();
    case kShiftOption:
        return convert();
    case kShiftOnly:
    case kShiftCommand:
        return FallOutOnShiftClick();
    default:
        // Other key combinations neither draw nor convert, but still return true.
        return true;
    }
}

void SetDrawOrConvertCursor()
{
    if (GetModKeys() == kShiftOption)
        Platform::SetCursor(Fernworks::yinYang());
    else
        SetBasicDrawingToolCursor();
}

bool DoConvertShape(TGPtr<TGDB> db, TGPoint where, const ShapeConversion& conversion)
{
    return DoConvertObject(db, where, [&](const TGObject& source) {
        const bool isKnown = std::ranges::count(conversion.from, source.ObjectType());
        // A default object is empty, so a kind that is not listed is refused.
        return isKnown ? Converted(source, conversion) : TGObject();
    });
}

bool DoConvertToRect(TGPtr<TGDB> db, TGPoint where)
{
    return DoConvertShape(db, where, {{rrect, oval, rOval}, rect, rtRect});
}

bool DoConvertToOval(TGPtr<TGDB> db, TGPoint where)
{
    // An arc becomes a whole oval, because its start and sweep are not carried over.
    return DoConvertShape(db, where, {{rect, rtRect, rrect, rtArc, arc}, oval, rOval});
}

bool DoConvertToArc(TGPtr<TGDB> db, TGPoint where)
{
    // The frame alone does not set the angles of an arc, so MakeWholeTurn gives it the full sweep
    // of the oval.
    return DoConvertShape(db, where, {{oval, rOval}, arc, rtArc, MakeWholeTurn});
}
