#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Settings/FavoriteList.h"

class FWDialog;

/// The user's favorite distances for one tool.
class FavoriteOffsets : public FavoriteList<BaseOffset>
{
public:
    /// How to read the distance that the tool currently uses, and how to set it to a favorite.
    struct Current
    {
        BaseOffset (*get)(TGPtr<TGDB>);
        void (*set)(const BaseOffset&);
    };

    FavoriteOffsets(const char* file, const char* key, Current current)
        : FavoriteList(QLatin1StringView(file), QLatin1StringView(key)), mCurrent(current)
    {
    }

    /// Returns the index of the first favorite that equals the current distance.
    long MatchingOffset(TGPtr<TGDB> db) const;
    /// Returns the current distance, in the units of the matching favorite if there is one.
    BaseOffset ShownOffset(TGPtr<TGDB> db) const;
    /// Returns a button for each favorite. It sets the distance, and is highlighted while the distance is in
    /// use.
    std::vector<ToolDock::Row> Buttons(TGPtr<TGDB> db) const;

    /// The caller must write the file after the dialog was accepted.
    void AddRows(FWDialog& dialog);

private:
    /// Sets the distance and plays a sound.
    void Choose(const BaseOffset& favorite) const;

    Current mCurrent;
};
