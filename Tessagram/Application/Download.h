#pragma once

#include <QByteArray>
#include <QString>
#include <QUrl>

#include <functional>

struct Download
{
    QByteArray data; ///< everything or, after a failure, nothing
    QString problem;
    bool wasCancelled = false;
};

/// Downloads into memory over HTTPS, and checks the certificate. Plain HTTP is allowed only from this
/// computer. Calls `goOn` many times a second, and cancels when it returns false.
Download Fetch(const QUrl& address, qsizetype largestSize, const std::function<bool()>& goOn);
