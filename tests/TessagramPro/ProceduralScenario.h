#pragma once

#include "Harness/Controls.h"
#include "Tessagram/Tools/ToolScenario.h"

/// For procedural tools, which run their own event loop. Functions such as Clicking and Typing queue a whole
/// gesture in `player`, which is then run.
class ProceduralScenario : public ToolScenario
{
protected:
    void ChooseNamed(const QString& name)
    {
        for (const TGPickboardItemRef& tool : TGPickboard::GlobalToolList())
            if (tool->ToolName() == name)
                return SetCurrentTool(tool);
        FAIL() << "no tool is named " << name.toStdString();
    }

    /// A point at the height of the buttons, this many pixels from the center of the window.
    TGPoint OnDock(double pixels) const
    {
        return db->ViewRect().BottomMid() + TGPoint(pixels, -25) / db->Zoom();
    }

    EventPlayer& Pressing(const TGPoint& point) { return player->Move(At(point)).Press(At(point)); }
    EventPlayer& Releasing(const TGPoint& point) { return player->Move(At(point)).Release(At(point)); }
    EventPlayer& Clicking(const TGPoint& point) { return player->Move(At(point)).Click(At(point)); }
    EventPlayer& Dragging(const TGPoint& from, const TGPoint& to)
    {
        Pressing(from).Move(At((from + to) / 2));
        return Releasing(to);
    }
    /// Plays the whole drag. After a press alone, the tool's event loop would wait forever.
    void Drag(const TGPoint& from, const TGPoint& to) { Dragging(from, to).Run(); }
    EventPlayer& Tapping(Qt::Key key) { return player->KeyDown(key).KeyUp(key); }
    /// Types into the fields of the edit bar, one after the other. An empty text skips its field.
    EventPlayer& Typing(const QStringList& texts, Qt::Key last = Qt::Key_Return)
    {
        for (const QString& text : texts)
            Tapping(Qt::Key_Tab).Type(text);
        return Tapping(last);
    }

    /// Opens the tool's options, changes and accepts them. The button for the options is this many pixels
    /// from the center of the window.
    void ChangeOptions(double gear, const std::function<void(QDialog&)>& change)
    {
        Clicking(OnDock(gear)).Do([change] {
            QDialog& dialog = OpenDialog();
            change(dialog);
            dialog.accept();
        });
        player->Run();
    }

    /// Snaps to a grid with this spacing, and to nothing else.
    void SnapToGridOf(double step)
    {
        TGUnitRecord units = db->DefaultUnits();
        units.SetGridSize({step, step});
        units.SetGridSnap(true);
        db->SetDefaultUnits(units);
        db->SetObjectSnap(false);
    }

    /// A placed drawing that contains this shape.
    TGObject Placed(const TGObject& shape) const
    {
        TGObject layer(TGObjectType::grp);
        layer.GroupList().Append(nullptr, shape);
        TGReferenceDataRef drawing;
        drawing.SetLayerNames({db->CurrentLayer()->Name()});
        drawing.SetObjList(TGObjectList(nullptr, layer));
        drawing.SetClipMask(TGPolygonRef(shape.Bounds() | TGRect(shape.Bounds().MidPt(), 10, 10)));
        TGObject reference(TGObjectType::kRef);
        reference.SetReferenceData(drawing);
        return reference;
    }

    /// Shows `x` for each selected object of the current layer, and `-` for others.
    std::string Selected() const
    {
        std::string selected;
        for (const TGObject& object : Objects())
            selected += object.Selected() ? 'x' : '-';
        return selected;
    }

    /// Selects the whole scene, then plays the gesture.
    void ExpectOfAll(const Shapes& scene, const TGToolID& tool, const std::function<void()>& gesture,
                     const Shapes& result)
    {
        const auto work = [&] {
            db->SelectAll();
            gesture();
            player->Run();
        };
        Expect(scene, tool, work, result);
    }
};
