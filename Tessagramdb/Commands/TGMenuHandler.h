#pragma once

#include "QuorCommon/TGPtr.h"

#include <QString>

#include <deque>
#include <functional>
#include <memory>

class TGDB;
class TGExternal;

/// A command that a plug-in has added to a menu. It lives until the program ends.
class TGMenuHandler
{
public:
    using Action = std::function<void(TGPtr<TGDB> db)>;
    using Test = std::function<bool(TGPtr<TGDB> db)>;

    /// Commands are numbered from here in the order in which they were added.
    static constexpr qint64 kFirstCommand = 70000;
    static constexpr qint64 kLastCommand = 79999;

    enum class Place {
        plugIns, ///< the menu of the plug-ins
        layers,  ///< where the user says which layers new objects go to
    };

    /// While the plug-in is loaded. The command belongs to the current external.
    static TGMenuHandler& Add(const QString& title, Action action, Place place = Place::plugIns);
    static std::deque<TGMenuHandler>& All();

    /// The item is gray while the command would do nothing.
    void EnabledWhen(Test isOfUse) { mIsOfUse = std::move(isOfUse); }
    bool IsEnabled(TGPtr<TGDB> db) const { return !mIsOfUse || mIsOfUse(db); }
    /// A command that is not offered is in no menu, and no key gives it.
    void OfferedWhen(std::function<bool()> isOffered) { mIsOffered = std::move(isOffered); }
    bool IsOffered() const { return !mIsOffered || mIsOffered(); }

    const QString& Title() const { return mTitle; }
    qint64 Command() const { return mCommand; }
    Place MenuPlace() const { return mPlace; }
    /// With its plug-in current.
    void performWithExternalHandler(TGPtr<TGDB> db) const;

private:
    TGMenuHandler(const QString& title, Action action, Place place);

    QString mTitle;
    qint64 mCommand;
    std::shared_ptr<TGExternal> mOwner;
    Action mAction;
    Test mIsOfUse;
    std::function<bool()> mIsOffered;
    Place mPlace;
};
