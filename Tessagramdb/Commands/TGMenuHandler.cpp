/*
 * Registers plug-in commands in one list and runs each as its owner.
 */
#include "Tessagramdb/Commands/TGMenuHandler.h"

#include "Tessagramdb/External/TGExternal.h"

// The size is read before insertion, so the third command gets 70002.
TGMenuHandler::TGMenuHandler(const QString& title, Action action, Place place)
    : mTitle(title), mCommand(kFirstCommand + qint64(All().size())), mOwner(TGExternal::currentExternal()),
      mAction(std::move(action)), mPlace(place)
{
}

TGMenuHandler& TGMenuHandler::Add(const QString& title, Action action, Place place)
{
    return All().emplace_back(TGMenuHandler(title, std::move(action), place));
}

std::deque<TGMenuHandler>& TGMenuHandler::All()
{
    // A deque keeps references returned by Add() valid as it grows.
    static std::deque<TGMenuHandler> handlers;
    return handlers;
}

void TGMenuHandler::performWithExternalHandler(TGPtr<TGDB> db) const
{
    const StExternalState owner(mOwner);
    mAction(db);
}
