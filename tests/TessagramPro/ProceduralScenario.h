#pragma once

#include "Harness/Controls.h"
#include "Tessagram/Tools/ToolScenario.h"

/// For procedural tools. They take their events in a loop of their own, so a whole gesture is put into
/// `player` first, with the words here, and then run.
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

    /// At the height of the buttons, so many pixels from the middle of the window.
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
    /// The press alone would leave the tool in its loop, with nothing to come.
    void Drag(const TGPoint& from, const TGPoint& to) { Dragging(from, to).Run(); }
    EventPlayer& Tapping(Qt::Key key) { return player->KeyDown(key).KeyUp(key); }
    /// Into the fields of the edit bar, one after the other; an empty text leaves its field alone.
    EventPlayer& Typing(const QStringList& texts, Qt::Key last = Qt::Key_Return)
    {
        for (const QString& text : texts)
            Tapping(Qt::Key_Tab).Type(text);
        return Tapping(last);
    }

    /// Opens the tool's options by the gear, which stands so many pixels from the middle, and accepts them.
    void ChangeOptions(double gear, const std::function<void(QDialog&)>& change)
    {
        Clicking(OnDock(gear)).Do([change] {
            QDialog& dialog = OpenDialog();
            change(dialog);
            dialog.accept();
        });
        player->Run();
    }

    /// And to nothing else.
    void SnapToGridOf(double step)
    {
        TGUnitRecord units = db->DefaultUnits();
        units.SetGridSize({step, step});
        units.SetGridSnap(true);
        db->SetDefaultUnits(units);
        db->SetObjectSnap(false);
    }

    /// A placed drawing that shows this.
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

    /// One letter an object of the current layer: x for a selected one.
    std::string Selected() const
    {
        std::string selected;
        for (const TGObject& object : Objects())
            selected += object.Selected() ? 'x' : '-';
        return selected;
    }

    /// Plays the gesture with the whole scene selected.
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
