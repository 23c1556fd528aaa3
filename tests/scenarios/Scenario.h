#pragma once

#include "Harness/EventPlayer.h"
#include "Platform/UndoManager.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

#include <QApplication>

/// The whole program with a new drawing in front, and a person at it. Points are the drawing's; at first the
/// window shows (0, 0) to about (700, 500) at zoom 1, and the grid does not snap.
///
/// Each action is played at once. What has to arrive inside a loop of the program's own (a dialog, a text
/// edit) is put into `player` and run together; At() gives the places for it.
class Scenario : public testing::Test
{
protected:
    Scenario()
    {
        if (!CurrentTool()) {
            QApplication::setQuitOnLastWindowClosed(false);
            StartTessagram();
            CloseAll();
        }
        Show(NewDocument());
        db->SetDrawingSize({2000, 1500});
        db->SetGridSnap(false);
        db->ToolSettings() = {}; // dimensions in inches, whatever the locale
        window->showView({0, 0}, 1);
        db->SetBeenSaved(true); // none of this counts as a change
        db->SetBeenSaved(false);
        Choose(selectionToolID);
        player->Run();
    }
    ~Scenario() override
    {
        player.reset();
        CloseAll();
    }

    /// The person turns to this drawing.
    void Show(TGDocument* shown)
    {
        document = dynamic_cast<TGDrawingDocument*>(shown);
        db = document->DB();
        window = document->drawingWindowController();
        canvas = window->drawingCanvas();
        window->resize(1200, 760);
        window->activateWindow();
        canvas->setFocus();
        player.emplace(*canvas);
        player->Run();
    }
    /// Without asking.
    static void CloseAll()
    {
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        while (!TGDBDocument::OpenDocuments().empty())
            delete TGDBDocument::OpenDocuments().back();
    }

    static void Choose(const TGToolID& tool) { SetCurrentTool(TGPickboard::GetToolByToolID(tool)); }
    static TGToolID Chosen() { return CurrentTool()->ToolID(); }
    static bool InEntry() { return TGDrawingToolBase::toolInSession() != nullptr; }

    QPointF At(const TGPoint& point) const { return canvas->fromDrawing(point); }
    void Move(const TGPoint& point) { player->Move(At(point)).Run(); }
    void Press(const TGPoint& point) { player->Move(At(point)).Press(At(point)).Run(); }
    void Release(const TGPoint& point) { player->Move(At(point)).Release(At(point)).Run(); }
    void Click(const TGPoint& point) { player->Move(At(point)).Click(At(point)).Run(); }
    void Clicks(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            Click(point);
    }
    void DoubleClick(const TGPoint& point) { player->Move(At(point)).DoubleClick(At(point)).Run(); }
    void Drag(const TGPoint& from, const TGPoint& to)
    {
        Press(from);
        Move((from + to) / 2);
        Release(to);
    }

    void Hold(Qt::Key key, const QString& text = {}) { player->KeyDown(key, text).Run(); }
    void LetGo(Qt::Key key) { player->KeyUp(key).Run(); }
    /// Pressed in this order and released in the other: Keys({Qt::Key_Control, Qt::Key_Z}).
    void Keys(const std::vector<Qt::Key>& keys)
    {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        for (auto key = keys.rbegin(); key != keys.rend(); ++key)
            player->KeyUp(*key);
        player->Run();
    }
    void Key(Qt::Key key) { Keys({key}); }
    void Type(const QString& text) { player->Type(text).Run(); }

    /// Puts objects into the drawing, unselected and in one step.
    void Given(const std::vector<TGObject>& objects)
    {
        db->SetUndo();
        for (const TGObject& object : objects)
            db->InvalObject(db->CurrentList().Append(db, object));
    }
    /// Those of the current layer.
    std::vector<TGObject> Objects() const { return LiveObjects(db->CurrentList()); }
    void Undo() { document->UndoManager()->Undo(); }
    void Redo() { document->UndoManager()->Redo(); }
    /// Another number after each step, and the same one when the step is undone.
    quint64 UndoPlace() const { return document->UndoManager()->Place(); }

    /// The canvas as it is seen, feedback included.
    QImage Seen()
    {
        canvas->redrawNow();
        return canvas->grab().toImage();
    }
    /// Whether the star of a snap marks the point.
    bool IsStarred(const TGPoint& point)
    {
        const QImage seen = Seen();
        for (const QPoint& arm : {QPoint(), {0, -3}, {0, 3}, {-3, 0}, {3, 0}})
            if (const QColor color = seen.pixelColor(At(point).toPoint() + arm);
                color.red() > 200 && color.green() < 100)
                return true;
        return false;
    }

    TGDrawingDocument* document = nullptr;
    TGPtr<TGDB> db;
    TGDrawingWindowController* window = nullptr;
    TGDrawingCanvas* canvas = nullptr;
    std::optional<EventPlayer> player;
};
