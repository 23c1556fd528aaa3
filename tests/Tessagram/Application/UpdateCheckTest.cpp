/*
 * Checks the search for updates and the download beneath it against a small HTTP server on the
 * loopback address, so that no test needs a network. Each case gets a fresh server with one canned
 * answer, whose address is put into the defaults before the check runs. The outcome is read from
 * the alert's text and from the time noted in the defaults.
 */
#include "Tessagram/Application/UpdateCheck.h"

#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/Download.h"

#include <gtest/gtest.h>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

namespace {

/// A server on this machine. Sends its answer to the first client, or never responds if it has none.
class Server
{
public:
    explicit Server(const QByteArray& answer = {})
    {
        // The port stays 0, so the system picks a free one, and getsockname() reads back which it
        // was.
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        EXPECT_EQ(bind(mSocket, reinterpret_cast<sockaddr*>(&address), size), 0);
        listen(mSocket, 1);
        getsockname(mSocket, reinterpret_cast<sockaddr*>(&address), &size);
        mPort = ntohs(address.sin_port);
        if (!answer.isEmpty())
            mThread = std::thread([this, answer] { Serve(answer); });
    }
    ~Server()
    {
        // Wakes a Serve() that still waits in accept(), or join() would hang when no client came.
        // The socket is closed last, when the thread no longer uses it.
        shutdown(mSocket, SHUT_RDWR);
        if (mThread.joinable())
            mThread.join();
        close(mSocket);
    }

    QString Address() const { return u"http://127.0.0.1:%1"_qs.arg(mPort); }

private:
    void Serve(const QByteArray& answer) const
    {
        const int client = accept(mSocket, nullptr, nullptr);
        if (client < 0)
            return;
        // One byte is kept back from recv(), so the text always ends in a zero for QByteArray.
        char request[4096] = {};
        recv(client, request, sizeof request - 1, 0);
        if (QByteArray(request).startsWith("GET /TSGRM_versions.txt "))
            send(client, answer.constData(), size_t(answer.size()), MSG_NOSIGNAL);
        close(client);
    }

    const int mSocket = socket(AF_INET, SOCK_STREAM, 0);
    int mPort = 0;
    std::thread mThread;
};

} // namespace

TEST(UpdateCheck, TellsTheOutcomeAndNotesOnlyACheckThatWorked)
{
    // Versions compare by their numbered parts: 10.10 beats 10.9, and the older line after it does
    // not win. The failures include a list without a line for the program, one that is too long
    // and one that ends before its Content-Length. qCompress() puts a four-byte length before the
    // zlib data, which sliced(4) drops.
    const QByteArray ok = "HTTP/1.0 200 OK\r\n\r\n", same = "\"Tessagram\",\"10.0.0\"\r\n";
    const struct
    {
        QByteArray answer;
        QString told;
    } kCases[] = {
        {ok + same + "\"Other\",\"99\"\n", "up to date"},
        {ok + "\"Tessagram\",\"10.9\",\"a, b\"\n\"Tessagram\",\"10.10\"\n" + same, "10.10 is available"},
        {ok, "failed"},
        {ok + "<html>Please log in</html>", "failed"},
        {ok + same + QByteArray(300'000, '\n'), "failed"},
        {"HTTP/1.0 404 Not Found\r\n\r\n" + same, "failed"},
        {"HTTP/1.0 200 OK\r\nContent-Length: 500\r\n\r\n" + same, "failed"},
        {"HTTP/1.0 302 Found\r\nLocation: file:///etc/passwd\r\n\r\n" + same, "failed"},
        {"HTTP/1.0 200 OK\r\nContent-Encoding: deflate\r\n\r\n" + qCompress(same).sliced(4), "failed"},
    };
    Platform::Defaults& defaults = Platform::Defaults::Standard();
    for (const auto& [answer, told] : kCases) {
        SCOPED_TRACE(answer.left(80).toStdString());
        const Server server(answer);
        const Platform::TemporaryDefault address(kUpdateServerKey, server.Address());
        // 1 serves as a mark: a failed check must leave it, and one that worked must overwrite it.
        defaults.Set(u"LastUpdateCheckTime"_qs, 1);
        const AlertAnswers alerts({u"OK"_qs});
        CheckForUpdates();
        EXPECT_TRUE(alerts.Texts().value(0).contains(told)) << alerts.Texts().value(0).toStdString();
        EXPECT_EQ(defaults.Integer(u"LastUpdateCheckTime"_qs) == 1, told == u"failed");
    }
    EXPECT_EQ(defaults.Integer(u"UpdateCheckInterval"_qs), 604800);
}

TEST(UpdateCheck, IsOfferedOnlyWithAnAddress)
{
    EXPECT_FALSE(FindCommand(cmdTessagramUpdates)->IsOfferedFor(nullptr));
    const Platform::TemporaryDefault address(kUpdateServerKey, u"https://example.invalid"_qs);
    EXPECT_TRUE(FindCommand(cmdTessagramUpdates)->IsOfferedFor(nullptr));
}

TEST(Download, RefusesUncheckedConnectionsAndCanBeCancelled)
{
    // Plain http is refused for this host, though the tests with a Server show that it is accepted
    // for 127.0.0.1.
    for (const char* address : {"http://example.invalid/list", "file:///etc/passwd"})
        EXPECT_TRUE(Fetch(QUrl(address), 100'000, [] { return true; }).problem.contains(u"https")) << address;
    // Without an answer no thread accepts, yet the listening socket lets the client connect, so
    // the fetch waits until its callback returns false.
    const Server silent;
    EXPECT_TRUE(Fetch(QUrl(silent.Address()), 100, [] { return false; }).wasCancelled);

    Download atTheEnd;
    // Returns true, which asks to go on, so the cancelling must come from the application's exit.
    const auto quit = [] { return QCoreApplication::exit(), true; };
    QTimer::singleShot(0, [&] { atTheEnd = Fetch(QUrl(silent.Address()), 100, quit); });
    QCoreApplication::exec();
    EXPECT_TRUE(atTheEnd.wasCancelled);
}
