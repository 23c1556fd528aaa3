/*
 * Passes notifications from senders to handlers that are registered by name. The table shares each
 * record with the observer object that Observe returns, and that object's Stop takes the record
 * out again. Observers hold the table weakly, so they may outlive their center.
 */
#include "Platform/NotificationCenter.h"

#include <QHash>

#include <algorithm>
#include <utility>
#include <vector>

namespace Platform {

struct NotificationObserver::Record
{
    QString name;
    const void* sender = nullptr; // null for any sender
    NotificationCenter::Handler handler;
    // Cleared by Stop. A Post that is under way works on a copy of the list and would otherwise
    // still call the handler.
    bool active = true;
};

struct NotificationObserver::Table
{
    QHash<QString, std::vector<std::shared_ptr<Record>>> observers;
};

NotificationObserver& NotificationObserver::operator=(NotificationObserver&& other) noexcept
{
    if (this != &other) {
        // Without this, the old record would stay in the table with nobody left to remove it.
        Stop();
        mRecord = std::move(other.mRecord);
        mTable = std::move(other.mTable);
    }
    return *this;
}

void NotificationObserver::Stop()
{
    // Emptied first, so a second call does nothing. The local pointer keeps the record alive until
    // the end.
    const std::shared_ptr<Record> record = std::exchange(mRecord, nullptr);
    if (!record)
        return;
    record->active = false;
    const std::shared_ptr<Table> table = mTable.lock();
    if (!table)
        return;
    const auto found = table->observers.find(record->name);
    std::erase(*found, record);
    // Drops names without observers, so that the table doesn't grow with each name once used.
    if (found->empty())
        table->observers.erase(found);
}

NotificationCenter::NotificationCenter() : mTable(std::make_shared<NotificationObserver::Table>()) {}

NotificationCenter::~NotificationCenter() = default;

NotificationCenter& NotificationCenter::Default()
{
    // Never destroyed, since observers with static lifetime may outlive any other static object.
    static NotificationCenter* const center = new NotificationCenter;
    return *center;
}

NotificationObserver NotificationCenter::Observe(const QString& name, Handler handler)
{
    return Observe(name, nullptr, std::move(handler));
}

NotificationObserver NotificationCenter::Observe(const QString& name, const void* sender, Handler handler)
{
    NotificationObserver observer;
    observer.mRecord = std::make_shared<NotificationObserver::Record>();
    observer.mRecord->name = name;
    observer.mRecord->sender = sender;
    observer.mRecord->handler = std::move(handler);
    observer.mTable = mTable;
    mTable->observers[name].push_back(observer.mRecord);
    return observer;
}

void NotificationCenter::Post(const QString& name, const void* sender, const QVariantMap& info)
{
    // A copy, since handlers add and remove observers. It also keeps a handler alive that removes itself.
    const auto observers = mTable->observers.value(name);
    const Notification notification{name, sender, info};
    for (const auto& observer : observers) {
        if (observer->active && (!observer->sender || observer->sender == sender))
            observer->handler(notification);
    }
}

} // namespace Platform
