#pragma once

// Tests for all tools of the palettes, on a drawing with suitable objects for each.

#include "Scenario.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

#include <QDialog>
#include <QTimer>

/// Cancels every dialog that opens.
class Dismissal : public QObject
{
public:
    Dismissal() { qApp->installEventFilter(this); }

    /// Called with each dialog before it is canceled.
    std::function<void(QDialog&)> visit;
    bool isAway = false;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (auto* const dialog = qobject_cast<QDialog*>(watched);
            dialog && !isAway && event->type() == QEvent::Show)
            QTimer::singleShot(0, dialog, [this, dialog] { Dismiss(*dialog); });
        return false;
    }

private:
    void Dismiss(QDialog& dialog) const
    {
        if (visit)
            visit(dialog);
        if (dialog.isVisible())
            dialog.reject();
    }
};

inline std::vector<TGPickboardItemRef> BoundTools()
{
    std::vector<TGPickboardItemRef> tools = TGPickboard::GlobalToolList();
    std::erase_if(tools, [](const TGPickboardItemRef& item) { return !item->DrawingTool(); });
    return tools;
}

/// Whether a press on an object already completes the work of the tool. To have something to cancel, such a
/// tool must start on an empty part of the drawing.
inline bool IsDoneWithThePress(const TGToolID& tool)
{
    const ToolCard* const card = FindToolCard(tool);
    return tool == kScaleToolID || tool == fwNeedleToolID || tool == fwDeleteToolID ||
           tool == fwHatchetToolID || tool == kSquiggleToolID || (card && card->row == ToolRow::lineStyles);
}

/// What the user must provide before the tool does anything.
inline ToolNeeds NeedsOf(const TGToolID& tool)
{
    const ToolCard* const card = FindToolCard(tool);
    return card ? card->needs : ToolNeeds::nothing;
}

/// Objects for every tool to click.
inline std::vector<TGObject> Clutter()
{
    return {LineShape({100, 100}, {400, 100}),
            LineShape({300, 50}, {300, 350}),
            LineShape({100, 300}, {380, 60}),
            CircleShape({200, 200}, 60),
            ArcShape({400, 250}, 50, 0, 3),
            BoxShape(TGObjectType::rect, {230, 180, 360, 280}),
            PolyShape({{450, 50}, {550, 80}, {500, 160}})};
}

inline const std::vector<TGPoint> kPicks{{180, 100}, {300, 320}, {140, 200}, {360, 230}, {520, 400}};

struct EveryTool : Scenario
{
    EveryTool() { Given(Clutter()); }

    void SelectWhatItNeeds(const TGPickboardItemRef& tool)
    {
        if (NeedsOf(tool->ToolID()) == ToolNeeds::selection)
            db->SelectAll();
        else
            db->UnselectAll();
    }

    /// Presses Escape. Also finishes editing a text, which must happen before the player stops.
    void GiveUp() { player->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run(); }

    /// Clicks one point after the other until the entry ends, then presses Return. Each click is only queued
    /// when the previous one has been played, since procedural tools run their own event loop until the entry
    /// ends.
    void ClickThroughEntry(size_t pick)
    {
        if (pick == kPicks.size()) {
            player->KeyDown(Qt::Key_Return)
                .KeyUp(Qt::Key_Return)
                .KeyDown(Qt::Key_Escape)
                .KeyUp(Qt::Key_Escape);
            return;
        }
        const QPointF place = At(kPicks[pick]);
        player->Move(place).Press(place).Release(pick == 0 ? place + tremble : place).Do([this, pick] {
            if (InEntry())
                ClickThroughEntry(pick + 1);
        });
    }

    /// Like ClickThroughEntry, but types a value for each point except the first.
    void TypeThroughEntry(size_t pick)
    {
        const QPointF place = At(kPicks[pick]);
        player->Move(place);
        if (pick > 0)
            player->KeyDown(Qt::Key_Tab).KeyUp(Qt::Key_Tab).Type(u"30"_qs);
        player->Click(place).Do([this, pick] {
            if (InEntry())
                pick + 1 < kPicks.size() ? TypeThroughEntry(pick + 1) : ClickThroughEntry(kPicks.size());
        });
    }

    /// Returns what Tool Settings ask for after these clicks, then cancels the entry.
    QString PromptAfter(const std::vector<TGPoint>& clicks)
    {
        QString prompt;
        for (const TGPoint& click : clicks)
            player->Move(At(click)).Click(At(click));
        player->Do([&] { prompt = window->toolSettingsController()->prompt(); });
        GiveUp();
        GiveUp();
        return prompt;
    }

    Dismissal dismissal;
    QPointF tremble; ///< how far the pointer moves during the first click
};
