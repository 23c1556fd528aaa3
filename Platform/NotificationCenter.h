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

/// Keeps an observer registered as long as this object exists. Usually a member of the class that observes.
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

/// Delivers notifications by name, synchronously, and in the order in which the observers registered.
/// Observers added during a delivery only get later notifications. Removed observers are not called again.
class NotificationCenter
{
public:
    using Handler = std::function<void(const Notification&)>;

    NotificationCenter();
    ~NotificationCenter();

    /// The center that the whole program shares.
    static NotificationCenter& Default();

    /// Observes notifications of this name from any sender.
    NotificationObserver Observe(const QString& name, Handler handler);

    /// Observes notifications of this name from this sender only. Senders are compared by address, so pass
    /// exactly the pointer that the sender passes to Post. A pointer to a base class may differ.
    NotificationObserver Observe(const QString& name, const void* sender, Handler handler);

    void Post(const QString& name, const void* sender = nullptr, const QVariantMap& info = {});

private:
    std::shared_ptr<NotificationObserver::Table> mTable;
};

} // namespace Platform
