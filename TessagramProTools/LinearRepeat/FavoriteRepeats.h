#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/BaseOffset.h"

/// The user's favourite spacings, in the order in which they were added.
class FavoriteRepeats
{
public:
    static constexpr long kNone = -1;

    long Count() const { return std::ssize(mSetups); }
    BaseOffset GetSetup(long index) const { return mSetups[size_t(index)]; }
    void AddSetup(const BaseOffset& offset) { mSetups.push_back(offset); }
    /// An index outside the list removes nothing.
    void DeleteSetup(long index);

    /// The first that is the same; the first that is the same but for the units it was taken with.
    long MatchingOffset(const BaseOffset& offset) const { return Find(&BaseOffset::SameOffset, offset); }
    long OurSetup(const BaseOffset& offset) const
    {
        return Find(&BaseOffset::OffsetsMatchIgnoreUnits, offset);
    }

    // Both append.
    void Read(const QVariantList& list);
    void Write(QVariantList& list) const;
    // The user's file.
    void ReadIn();
    void WriteOut() const;

    /// A button for each, lit while it is the current spacing. A press makes it that.
    std::vector<ToolDock::Row> Buttons(TGPtr<TGDB> db) const;

private:
    long Find(bool (BaseOffset::*matches)(const BaseOffset&) const, const BaseOffset& offset) const;

    std::vector<BaseOffset> mSetups;
};

/// Makes it the current spacing, with a sound.
void ChooseFavoriteRepeat(const BaseOffset& favorite);
