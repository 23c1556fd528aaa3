#pragma once

// All tools of the palettes, over a drawing with something for each of them.

#include "Scenario.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

#include <QDialog>
#include <QTimer>

/// Cancels every dialog that asks for an answer.
class Dismissal : public QObject
{
public:
    Dismissal() { qApp->installEventFilter(this); }

    /// What is done in the dialog before that.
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

/// On an object. What such a tool has to cancel begins on empty paper.
inline bool IsDoneWithThePress(const TGToolID& tool)
{
    const ToolCard* const card = FindToolCard(tool);
    return tool == kScaleToolID || tool == fwNeedleToolID || tool == fwDeleteToolID ||
           tool == fwHatchetToolID || tool == kSquiggleToolID || (card && card->row == ToolRow::lineStyles);
}

/// Some tools do nothing before they have been given something.
inline ToolNeeds NeedsOf(const TGToolID& tool)
{
    const ToolCard* const card = FindToolCard(tool);
    return card ? card->needs : ToolNeeds::nothing;
}

/// Something for every tool to pick.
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

    /// Also ends a text's edit, which has to happen before the player stops.
    void GiveUp() { player->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run(); }

    /// One pick after the other while the entry lasts, then Return. Each is decided in the player's turn,
    /// since a procedural tool does not come back between them.
    void ClickThroughEntry(size_t pick)
    {
        if (pick == kPicks.size()) {
            player->KeyDown(Qt::Key_Return)
                .KeyUp(Qt::Key_Return)
                .KeyDown(Qt::Key_Escape)
                .KeyUp(Qt::Key_Escape);
            return;
        }
        player->Move(At(kPicks[pick])).Click(At(kPicks[pick])).Do([this, pick] {
            if (InEntry())
                ClickThroughEntry(pick + 1);
        });
    }

    /// The same with a value typed for each point but the first.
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

    /// What the strip says in the middle of an entry, which is given up then.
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
};
