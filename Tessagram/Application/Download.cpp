#include "Tessagram/Application/Download.h"

#include "Tessagramdb/LocalizedText.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkProxy>
#include <QNetworkReply>
#include <QTimer>

#include <memory>

namespace {

constexpr std::chrono::seconds kTimeout(30);
constexpr std::chrono::milliseconds kPollInterval(30);
constexpr int kMostRedirects = 5;

QNetworkRequest RequestFor(const QUrl& address)
{
    using enum QNetworkRequest::Attribute;
    QNetworkRequest request(address);
    request.setRawHeader("Accept-Encoding", "identity"); // otherwise, Qt decompresses the answer
    request.setAttribute(Http2AllowedAttribute, false);  // ignores the size of the read buffer
    request.setMaximumRedirectsAllowed(kMostRedirects);
    for (const auto attribute :
         {CookieLoadControlAttribute, CookieSaveControlAttribute, AuthenticationReuseAttribute})
        request.setAttribute(attribute, QNetworkRequest::Manual); // sends no cookies or passwords
    return request;
}

} // namespace

Download Fetch(const QUrl& address, qsizetype largestSize, const std::function<bool()>& goOn)
{
    const QString needsHttps = LocalizedText(u"The address must start with “https”."_qs);
    const bool isOnThisMachine = address.host() == u"127.0.0.1" || address.host() == u"::1";
    if (address.scheme() != u"https" && !(isOnThisMachine && address.scheme() == u"http"))
        return {{}, needsHttps};

    QNetworkAccessManager network;
    if (isOnThisMachine)
        network.setProxy(QNetworkProxy::NoProxy);
    const std::unique_ptr<QNetworkReply> reply(network.get(RequestFor(address)));
    reply->setReadBufferSize(largestSize + 1);

    Download result;
    const auto fail = [&](const QString& problem) {
        result.problem = problem;
        reply->abort();
    };
    QObject::connect(reply.get(), &QNetworkReply::redirected, [&](const QUrl& next) {
        if (next.scheme() != u"https")
            fail(needsHttps);
    });
    QObject::connect(reply.get(), &QNetworkReply::readyRead, [&] {
        result.data += reply->readAll();
        if (result.data.size() > largestSize)
            fail(LocalizedText(u"The server's answer is too long."_qs));
    });
    QTimer::singleShot(kTimeout, reply.get(),
                       [&] { fail(LocalizedText(u"The server did not answer in time."_qs)); });

    QEventLoop loop; // also ends when the program quits
    QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
    QTimer poll;
    poll.callOnTimeout([&] {
        if (!goOn())
            loop.quit();
    });
    poll.start(kPollInterval);
    loop.exec();

    if (!reply->isFinished())
        return {.wasCancelled = true};
    if (!result.problem.isEmpty() || reply->error() != QNetworkReply::NoError)
        return {{}, result.problem.isEmpty() ? reply->errorString() : result.problem};
    return result;
}
