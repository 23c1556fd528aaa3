#pragma once

#include "QuorCommon/TGPtr.h"

#include <QString>

#include <deque>
#include <functional>
#include <memory>

class TGDB;
class TGExternal;

/// A menu command that a plug-in has added. It exists until the program ends.
class TGMenuHandler
{
public:
    using Action = std::function<void(TGPtr<TGDB> db)>;
    using Test = std::function<bool(TGPtr<TGDB> db)>;

    /// The first command number. Commands are numbered in the order in which they are added.
    static constexpr qint64 kFirstCommand = 70000;
    static constexpr qint64 kLastCommand = 79999;

    enum class Place {
        plugIns, ///< the menu for plug-ins
        layers,  ///< the menu where the user chooses the layers for new objects
    };

    /// Must be called while the plug-in is being loaded. The command belongs to the current external.
    static TGMenuHandler& Add(const QString& title, Action action, Place place = Place::plugIns);
    static std::deque<TGMenuHandler>& All();

    /// The menu item is disabled while this test returns false.
    void EnabledWhen(Test isOfUse) { mIsOfUse = std::move(isOfUse); }
    bool IsEnabled(TGPtr<TGDB> db) const { return !mIsOfUse || mIsOfUse(db); }
    /// While this test returns false, the command is in no menu and no key runs it.
    void OfferedWhen(std::function<bool()> isOffered) { mIsOffered = std::move(isOffered); }
    bool IsOffered() const { return !mIsOffered || mIsOffered(); }

    const QString& Title() const { return mTitle; }
    qint64 Command() const { return mCommand; }
    Place MenuPlace() const { return mPlace; }
    /// Runs the command with its plug-in as the current external.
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
