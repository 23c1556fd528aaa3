#pragma once

#include "TessagramPro/Settings/SettingsFile.h"

/// The settings of a tool that the user has saved as favorites, in the order in which they were added, and
/// their file. The file contains a list of dictionaries that each hold one record, under the same key.
template <typename Setup>
class FavoriteList
{
public:
    static constexpr long kNone = -1;

    FavoriteList(QLatin1StringView file, QLatin1StringView key) : mFile(file), mKey(key) {}

    long Count() const { return std::ssize(mSetups); }
    const Setup& GetSetup(long index) const { return mSetups.at(size_t(index)); }
    void AddSetup(const Setup& setup) { mSetups.push_back(setup); }
    /// Does nothing if the index is outside the list.
    void DeleteSetup(long index)
    {
        if (index >= 0 && index < Count())
            mSetups.erase(mSetups.begin() + index);
    }
    /// Returns the index of the first setup that passes the test, or kNone.
    long Find(const std::predicate<const Setup&> auto& isMeant) const
    {
        const auto found = std::ranges::find_if(mSetups, isMeant);
        return found == mSetups.end() ? kNone : found - mSetups.begin();
    }

    // All four append, except WriteOut, which replaces the file.

    /// Leaves out invalid entries.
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
