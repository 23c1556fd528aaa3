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
    Place mPlace;
};
