#pragma once

#include "Harness/EventPlayer.h"
#include "Harness/Pictures.h"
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

/// Runs the whole program with a new drawing, and plays the user. Points are in drawing coordinates. At
/// first, the window shows (0, 0) to about (700, 500) at zoom 1, and snapping to the grid is off.
///
/// Each action is played immediately. Events that must arrive while the program runs another event loop, for
/// a dialog or a text edit, are queued in `player` and played together. Use At() to convert points for it.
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
        db->SetBeenSaved(true); // so that none of this counts as a change
        db->SetBeenSaved(false);
        Choose(selectionToolID);
        player->Run();
    }
    ~Scenario() override
    {
        player.reset();
        CloseAll();
    }

    /// Activates this drawing, and plays all further input there.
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
    /// Doesn't ask whether to save.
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
    /// Presses the keys in this order, and releases them in reverse order: Keys({Qt::Key_Control,
    /// Qt::Key_Z}).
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

    /// Adds objects to the current layer, unselected and in one undo step.
    void Given(const std::vector<TGObject>& objects)
    {
        db->SetUndo();
        for (const TGObject& object : objects)
            db->InvalObject(db->CurrentList().Append(db, object));
    }
    /// The objects of the current layer.
    std::vector<TGObject> Objects() const { return LiveObjects(db->CurrentList()); }
    void Undo() { document->UndoManager()->Undo(); }
    void Redo() { document->UndoManager()->Redo(); }
    /// Changes with each undo step, and returns to the previous value when the step is undone.
    quint64 UndoPlace() const { return document->UndoManager()->Place(); }

    /// The canvas as shown, including the feedback of tools.
    QImage Seen()
    {
        canvas->redrawNow();
        return canvas->grab().toImage();
    }
    /// Whether the canvas stays the same when all of it is painted again. It must have been up to date before
    /// the change (redrawNow), since the first painting is always complete.
    testing::AssertionResult IsRedrawn()
    {
        // Antialiased edges depend on which part was repainted, so the pictures are compared at a small size.
        const auto look = [this] {
            const QImage seen = Seen();
            return seen.scaled(seen.size() / 4, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        };
        const QImage shown = look();
        canvas->invalDrawing();
        return SamePicture(shown, look(), u"Redrawn"_qs, {.share = 0});
    }
    /// Whether a red star, which indicates a snap, is at this point.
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
