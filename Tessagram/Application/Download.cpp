#include "Tessagram/Application/Download.h"

#include "Tessagramdb/LocalizedText.h"

#include <QScopeGuard>

#include <curl/curl.h>

#include <memory>

namespace {

constexpr long kTimeoutSeconds = 30;
constexpr long kMostRedirects = 5;
constexpr int kPollMilliseconds = 30;

struct Receiver
{
    QByteArray data;
    qsizetype largestSize;
};

/// Returning less than the offered size makes curl end the transfer.
size_t Receive(char* bytes, size_t, size_t count, void* context)
{
    Receiver& receiver = *static_cast<Receiver*>(context);
    if (qsizetype(count) > receiver.largestSize - receiver.data.size())
        return 0;
    receiver.data.append(bytes, qsizetype(count));
    return count;
}

void Prepare(CURL* transfer, const QUrl& address, Receiver& receiver)
{
    const bool isOnThisMachine = address.host() == u"127.0.0.1" || address.host() == u"::1";
    curl_easy_setopt(transfer, CURLOPT_URL, address.toEncoded().constData());
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, isOnThisMachine ? "http,https" : "https");
    curl_easy_setopt(transfer, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    if (isOnThisMachine)
        curl_easy_setopt(transfer, CURLOPT_PROXY, "");
    curl_easy_setopt(transfer, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(transfer, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(transfer, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(transfer, CURLOPT_MAXREDIRS, kMostRedirects);
    curl_easy_setopt(transfer, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(transfer, CURLOPT_TIMEOUT, kTimeoutSeconds);
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, &receiver);
}

Download Failed(CURLcode code)
{
    if (code == CURLE_WRITE_ERROR)
        return {{}, LocalizedText(u"The server's answer is too long."_qs)};
    if (code == CURLE_UNSUPPORTED_PROTOCOL)
        return {{}, LocalizedText(u"The address must start with “https”."_qs)};
    return {{}, QString::fromUtf8(curl_easy_strerror(code))};
}

} // namespace

Download Fetch(const QUrl& address, qsizetype largestSize, const std::function<bool()>& goOn)
{
    Receiver receiver{{}, largestSize};
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> transfer(curl_easy_init(), curl_easy_cleanup);
    const std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> loop(curl_multi_init(), curl_multi_cleanup);
    if (!transfer || !loop)
        return Failed(CURLE_FAILED_INIT);
    Prepare(transfer.get(), address, receiver);
    curl_multi_add_handle(loop.get(), transfer.get());
    const auto remove = qScopeGuard([&] { curl_multi_remove_handle(loop.get(), transfer.get()); });

    for (int running = 0; curl_multi_perform(loop.get(), &running) == CURLM_OK && running > 0;) {
        if (!goOn())
            return {{}, {}, true};
        curl_multi_poll(loop.get(), nullptr, 0, kPollMilliseconds, nullptr);
    }
    int waiting = 0;
    const CURLMsg* const end = curl_multi_info_read(loop.get(), &waiting);
    const CURLcode result = end ? end->data.result : CURLE_RECV_ERROR;
    return result == CURLE_OK ? Download{receiver.data, {}} : Failed(result);
}
