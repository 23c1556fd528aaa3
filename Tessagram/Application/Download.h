#pragma once

#include <QByteArray>
#include <QString>
#include <QUrl>

#include <functional>

struct Download
{
    QByteArray data; ///< all of it, or nothing
    QString problem;
    bool wasCancelled = false;
};

/// Into memory, over HTTPS with a checked certificate; plain HTTP only from this very machine. `goOn` is
/// asked many times a second while the answer is waited for.
Download Fetch(const QUrl& address, qsizetype largestSize, const std::function<bool()>& goOn);
