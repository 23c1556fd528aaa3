/*
 * Replaces the selected texts by closed Bezier shapes, one for each contour of the letters. The
 * outer function walks the texts and deletes each one after its outlines are in the same list; the
 * inner one builds, turns and selects the shapes.
 */
#include "Tessagramdb/Text/TextInsert.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

void ConvertTextToTGObjectOutlines(TGPtr<TGDB> db, const TGObject* text, TGObjectList list)
{
    constexpr double kLineWidth = 0.5;
    const TGTextDataRef data = text->TextData();
    if (!data)
        return;
    for (const std::vector<TGPoint>& contour : data->GetOutlines(0)) {
        TGObject outline(TGObjectType::bez);
        outline.SetPolygonRef(TGPolygonRef(contour));
        outline.SetClosed(true);
        outline.SetFillPattern(kNonePat());
        outline.SetLineWidth(kLineWidth);
        outline.SetPenColor(data->TextColor());
        // The contours do not contain the rotation of the text. Each is turned about the middle of
        // the whole text, not about its own, which keeps the letters in line with each other.
        if (const double angle = text->RotationAngle(); angle != 0)
            outline.Rotate(db, angle, text->TextRect().MidPt());
        list.Append(db, outline)->Select();
    }
}

void ConvertSelectedTextToOutlines(TGPtr<TGDB> db)
{
    db->SetUndo();
    db->InvalSelection();
    TGObjectIterator texts(db, false, &TGObject::SelectedTextTest, RequestedLayers);
    while (texts.Prev()) {
        ConvertTextToTGObjectOutlines(db, texts.Object(), texts.Spec().List());
        texts.Object()->VirtualDelete(db);
    }
    db->InvalSelection();
    // Each hole is a separate shape, so a fill would cover it like the rest of the letter.
    SayUntilNextPress(u"To fill letters but not their holes, choose Format ▸ Hatch as One Region, then "
                      "select only that region and fill it"_qs);
}
