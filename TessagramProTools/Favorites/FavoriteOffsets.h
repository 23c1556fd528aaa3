#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Settings/FavoriteList.h"

class FWDialog;

/// The user's favourite distances of one tool.
class FavoriteOffsets : public FavoriteList<BaseOffset>
{
public:
    /// What the tool works with at present, and how a favourite takes its place.
    struct Current
    {
        BaseOffset (*get)(TGPtr<TGDB>);
        void (*set)(const BaseOffset&);
    };

    FavoriteOffsets(const char* file, const char* key, Current current)
        : FavoriteList(QLatin1StringView(file), QLatin1StringView(key)), mCurrent(current)
    {
    }

    /// The first that is the same as the present one.
    long MatchingOffset(TGPtr<TGDB> db) const;
    /// The present one, in the units that a favourite was taken with.
    BaseOffset ShownOffset(TGPtr<TGDB> db) const;
    /// A button for each, lit while it is the present one. A press makes it that.
    std::vector<ToolDock::Row> Buttons(TGPtr<TGDB> db) const;

    /// Whoever runs the dialog writes the file after OK.
    void AddRows(FWDialog& dialog);

private:
    /// With a sound.
    void Choose(const BaseOffset& favorite) const;

    Current mCurrent;
};
