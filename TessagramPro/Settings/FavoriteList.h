#pragma once

#include "TessagramPro/Settings/SettingsFile.h"

/// What the user has kept of a tool's settings, in the order in which it was added, and its file: a list of
/// dictionaries that hold a record each, under one key.
template <typename Setup>
class FavoriteList
{
public:
    static constexpr long kNone = -1;

    FavoriteList(QLatin1StringView file, QLatin1StringView key) : mFile(file), mKey(key) {}

    long Count() const { return std::ssize(mSetups); }
    const Setup& GetSetup(long index) const { return mSetups.at(size_t(index)); }
    void AddSetup(const Setup& setup) { mSetups.push_back(setup); }
    /// An index outside the list removes nothing.
    void DeleteSetup(long index)
    {
        if (index >= 0 && index < Count())
            mSetups.erase(mSetups.begin() + index);
    }
    /// The first that passes the test, or kNone.
    long Find(const std::predicate<const Setup&> auto& isMeant) const
    {
        const auto found = std::ranges::find_if(mSetups, isMeant);
        return found == mSetups.end() ? kNone : found - mSetups.begin();
    }

    // All four append, but for the file, which is replaced.

    /// Entries that are of no use are left out.
    void Read(const QVariantList& list)
    {
        for (const QVariant& entry : list)
            if (Setup setup; Setting::From(entry.toMap().value(mKey), setup))
                mSetups.push_back(std::move(setup));
    }
    void Write(QVariantList& list) const
    {
        for (const Setup& setup : mSetups)
            list.append(QVariantMap{{mKey, Setting::To(setup)}});
    }
    void ReadIn() { Read(ReadListFile(mFile)); }
    void WriteOut() const
    {
        QVariantList list;
        Write(list);
        WriteListFile(mFile, list);
    }

private:
    QString mFile;
    QString mKey;
    std::vector<Setup> mSetups;
};
