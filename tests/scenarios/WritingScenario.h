/*
 * Gives the text tests a common way to open, type into, finish and read texts. A test puts objects
 * into the drawing, queues clicks and keys on the player, and lets `Play` or the player's `Run`
 * carry them out. Results are then read from the drawing, from a saved file or from the pixels on
 * screen.
 */
#pragma once

#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagram/EditTextWindow/TGTextInspectorController.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "scenarios/Scenario.h"

#include <QFile>
#include <QToolButton>

/// Types and changes texts on the canvas.
class WritingScenario : public Scenario
{
protected:
    // A flash time of 0 stops the cursor from blinking, so pictures of the canvas do not depend on
    // the moment.
    WritingScenario() { QApplication::setCursorFlashTime(0); }

    /// These functions only queue events. `Play` clicks beside the text to finish editing, and plays
    /// everything.
    EventPlayer& ClickAt(const TGPoint& point) { return player->Move(At(point)).Click(At(point)); }
    EventPlayer& Tap(Qt::Key key) { return player->KeyDown(key).KeyUp(key); }
    EventPlayer& With(Qt::Key held, Qt::Key key)
    {
        return player->KeyDown(held).KeyDown(key).KeyUp(key).KeyUp(held);
    }
    EventPlayer& Open(const TGPoint& point)
    {
        Choose(advancedTextToolID);
        return ClickAt(point);
    }
    // The point is in canvas coordinates, not mapped by `At`, so tests must keep that place free.
    void Play() { player->Click({600, 400}).Run(); }

    void GivenText(const QString& characters)
    {
        TGObject text;
        CreateTextObject(characters, 24, false, false, 0, {100.3, 100.4}, text);
        Given({text});
    }
    const TGText& TextOf(const TGObject& object) { return *object.TextData(); }
    // Each call replaces `mObjects`, so do not keep the reference across another call. With
    // several objects it is the first; with none, `at` throws.
    const TGText& Only()
    {
        mObjects = Objects();
        return TextOf(mObjects.at(0));
    }
    /// The visible texts in a file.
    QStringList TextsIn(const QString& path)
    {
        QFile file(path);
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        TGDB saved;
        OpenFileTX10(&saved, file.readAll());
        QStringList texts;
        for (const TGObject& object : LiveObjects(saved.CurrentList()))
            if (!object.Hidden())
                texts << TextOf(object).GetText();
        return texts;
    }
    // Needs an open text.
    static QString Typed() { return EditTextWindow::runningController()->text().Text().PlainText(); }
    QToolButton* BarButton(const char* name)
    {
        return window->textInspectorController()->findChild<QToolButton*>(name);
    }

    /// The pixels that are nearly black: letters, but not the text cursor, the frame or the grid.
    QList<QPoint> Ink()
    {
        const QImage seen = Seen();
        QList<QPoint> ink;
        for (int y = 0; y < seen.height(); ++y) {
            for (int x = 0; x < seen.width(); ++x) {
                // The pixels come row by row, so two lists are equal only if the same pixels are
                // dark.
                if (const QRgb pixel = seen.pixel(x, y); qRed(pixel) + qGreen(pixel) + qBlue(pixel) < 100)
                    ink.append({x, y});
            }
        }
        return ink;
    }

private:
    std::vector<TGObject> mObjects;
};
