#pragma once

#include "Kitextras/Strings.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <QStringList>

#include <algorithm>
#include <vector>

template <typename T>
struct OneSetup
{
    QString name;
    T setting;
};

/// The named copies of one tool's settings, stored in the user's defaults under a code and a number. Every
/// change is saved immediately. T needs `Put` and `Get` for a stream. Dialogs/ToolOptionsPane.h has a menu
/// for these setups.
template <typename T>
class ToolSetup
{
public:
    /// Discards data of another version. If the data is damaged, keeps the complete entries.
    ToolSetup(short version, quint32 code, short id) : mVersion(version), mCode(code), mID(id) { Reload(); }

    /// To be called if another ToolSetup may have changed the list in the meantime.
    void Reload() { Unflatten(GetDefaultsResource(mCode, mID)); }

    /// In the order in which they were added. Several can have the same name.
    const std::vector<OneSetup<T>>& Setups() const { return mSetups; }
    QStringList BuildNSDeleteList() const
    {
        QStringList names;
        for (const OneSetup<T>& setup : mSetups)
            names.append(setup.name);
        return names;
    }

    void AddNSSetup(const QString& name, const T& setting)
    {
        mSetups.push_back({name, setting});
        SaveDefaultsResource();
    }
    // These change nothing if the index is outside the list.
    void OverwriteSetup(long index, const T& setting)
    {
        if (!Has(index))
            return;
        mSetups[size_t(index)].setting = setting;
        SaveDefaultsResource();
    }
    void DeleteSetup(long index)
    {
        if (!Has(index))
            return;
        mSetups.erase(mSetups.begin() + index);
        SaveDefaultsResource();
    }

private:
    bool Has(long index) const { return index >= 0 && index < std::ssize(mSetups); }

    void Unflatten(const QByteArray& bytes)
    {
        mSetups.clear();
        if (bytes.isEmpty())
            return;
        TGSimpleStream stream(bytes, TGStreamBase::kWithHeader);
        if (stream.GetSInt16() == mVersion)
            Get(stream);
    }

    void Get(TGStreamBase& stream)
    {
        const qint32 count = stream.GetSInt32();
        if (count <= 0 || !stream.CheckCount(count))
            return;
        for (qint32 index = 0; index < count; ++index) {
            OneSetup<T> setup{stream.GetPStr(), {}};
            setup.setting.Get(stream);
            if (!stream.Good())
                return;
            mSetups.push_back(std::move(setup));
        }
        if (stream.BytesLeft() == 0)
            return;
        for (OneSetup<T>& setup : mSetups)
            if (const QString name = stream.GetQString(); stream.Good())
                setup.name = name;
    }

    void PutAll(TGStreamBase& stream) const
    {
        stream.PutSInt16(mVersion);
        stream.PutSInt32(qint32(mSetups.size()));
        for (const OneSetup<T>& setup : mSetups) {
            stream.PutPStr(setup.name);
            setup.setting.Put(stream);
        }
        if (std::ranges::all_of(mSetups, FitsMacRoman, &OneSetup<T>::name))
            return;
        for (const OneSetup<T>& setup : mSetups)
            stream.PutQString(setup.name);
    }

    void SaveDefaultsResource() const
    {
        TGSimpleStream stream(TGStreamBase::kWithHeader);
        stream.WriteHeader();
        PutAll(stream);
        SetDefaultsResource(stream.StreamData(), mCode, mID);
    }

    short mVersion;
    quint32 mCode;
    short mID;
    std::vector<OneSetup<T>> mSetups;
};
