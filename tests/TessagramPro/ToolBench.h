#pragma once

#include "Platform/NotificationCenter.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

/// The names of all sounds that are played during the lifetime of this object.
class HeardSounds : public QStringList
{
    Platform::NotificationObserver mObserver = Platform::NotificationCenter::Default().Observe(
        kToolSoundNotification,
        [this](const Platform::Notification& sound) { append(sound.info["name"].toString()); });
};

/// An active drawing without a window. The visible area is from (0, 0) to (1000, 1000).
class ToolBench : public testing::Test
{
protected:
    ToolBench()
    {
        SetActiveDrawingWindow(db);
        db->SetViewRect({0, 0, 1000, 1000});
    }
    ~ToolBench() override { SetActiveDrawingWindow(nullptr); }

    /// Adds an object to the current layer, in a separate undo step.
    TGObjectSpec Given(const TGObject& object)
    {
        db->SetUndo();
        db->CurrentList().Append(db, object);
        return db->CurrentList().LastObject();
    }
    std::vector<TGObject> Objects() const { return LiveObjects(db->CurrentList()); }

    TGDB drawing;
    TGPtr<TGDB> db = &drawing;
    HeardSounds heard;
};

inline TGObject GroupOf(const std::vector<TGObject>& members)
{
    TGObject group(TGObjectType::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}
