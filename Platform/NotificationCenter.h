#pragma once

#include <QString>
#include <QVariantMap>

#include <functional>
#include <memory>

namespace Platform {

struct Notification
{
    QString name;
    const void* sender = nullptr;
    QVariantMap info;
};

/// Keeps an observer registered for as long as it lives. Whoever observes owns one as a member.
class [[nodiscard]] NotificationObserver
{
public:
    NotificationObserver() = default;
    ~NotificationObserver() { Stop(); }
    NotificationObserver(NotificationObserver&& other) noexcept = default;
    NotificationObserver& operator=(NotificationObserver&& other) noexcept;

    void Stop();

private:
    friend class NotificationCenter;
    struct Record;
    struct Table;

    std::shared_ptr<Record> mRecord;
    std::weak_ptr<Table> mTable;
};

/// Delivers notifications by name, at once and in the order in which the observers registered. An observer
/// that is added during a delivery hears the next one; an observer that is removed hears nothing more.
class NotificationCenter
{
public:
    using Handler = std::function<void(const Notification&)>;

    NotificationCenter();
    ~NotificationCenter();

    /// The one that the whole program shares.
    static NotificationCenter& Default();

    /// Hears the name from any sender.
    NotificationObserver Observe(const QString& name, Handler handler);

    /// Hears the name from this sender only. Senders are compared by address: give the same pointer as the
    /// sender does, not one to a base class that lies elsewhere in the object.
    NotificationObserver Observe(const QString& name, const void* sender, Handler handler);

    void Post(const QString& name, const void* sender = nullptr, const QVariantMap& info = {});

private:
    std::shared_ptr<NotificationObserver::Table> mTable;
};

} // namespace Platform
