/*
 * Shared ground for the balloon tests: it resets the global gBalloon before each test, and its
 * helpers take a finished balloon apart into leader points, members and texts.
 */
#pragma once

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramProTools/Balloons/BalloonTextJob.h"
#include "Tessagramdb/Text/TGText.h"

/// Chooses the balloon tool with its default settings.
class BalloonScenario : public ProceduralScenario
{
protected:
    BalloonScenario()
    {
        gBalloon = {};
        Choose(balloonTextToolID);
    }
    ~BalloonScenario() override { Choose(selectionToolID); }

    // Builds a balloon without playing events or adding it to the drawing. The job needs its tip
    // first, then the pointer, and gives the object last.
    TGObject Built(TGPoint tip, TGPoint pointer) const
    {
        BalloonTextJob job(db, gBalloon);
        job.InitBallStuff(db, tip, true);
        job.Follow(pointer);
        return job.CreateObject();
    }

    static std::vector<TGPoint> Leader(const TGObject& balloon) { return LeaderPoints(LeaderOf(balloon)); }
    static TGObject Member(const TGObject& balloon, size_t index) { return balloon.GroupList()[index]; }
    static QStringList Texts(const TGObject& balloon)
    {
        QStringList texts;
        for (const TGObject& member : balloon.GroupList())
            if (member.ObjectType() == TGObjectType::kAdvText)
                texts.append(member.TextData()->GetWorkingView().PlainText());
        return texts;
    }
};
