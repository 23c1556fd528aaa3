/*
 * Exercises the preferences store on a file in a temporary folder. Most tests change values
 * through one Defaults object and then open the same file with a second one, which shows what
 * really reached the disk. Changes are announced through the notification center, and the fixture
 * records the announced keys in their order. Saving happens on request or a little later from the
 * event loop, and it must keep the file whole even if the process is killed.
 */
#include "Platform/Defaults.h"

#include "Platform/NotificationCenter.h"
#include "Platform/PropertyList.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QFile>
#include <QPointF>
#include <QTemporaryDir>

#include <gmock/gmock.h>

#include <csignal>
#include <limits>
#include <memory>
#include <sys/wait.h>
#include <unistd.h>

using Platform::Defaults;
using Platform::TemporaryDefault;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class DefaultsTest : public testing::Test
{
protected:
    QTemporaryDir mFolder;
    // The folder "below" does not exist yet, so the first save has to create it.
    QString mFile = mFolder.filePath(u"below/Preferences.plist"_qs);
    // Members are initialised in the order of declaration: the store needs mFile, and the observer
    // needs the store and mHeard.
    Defaults mDefaults{mFile};

    std::vector<std::string> mHeard;
    Platform::NotificationObserver mObserver = Platform::NotificationCenter::Default().Observe(
        Platform::kDefaultsChangedNotification, &mDefaults,
        [this](const Platform::Notification& notification) {
            mHeard.push_back(notification.info.value(u"key"_qs).toString().toStdString());
        });
};

TEST_F(DefaultsTest, KeepsTypedValuesAcrossStarts)
{
    const QVariantMap values = {
        {u"TX10_AllLayers"_qs, true},
        {u"TX10.Count"_qs, 7},
        {u"TX10.Zoom"_qs, 0.1},
        {u"TX10.Name"_qs, u"Grundriß"_qs},
        {u"TX10.Record"_qs, QByteArray("\0\1", 2)},
        {u"TX10.Point"_qs, QVariantMap{{u"x"_qs, 36.0}, {u"y"_qs, 36.0}}},
        {u"TX10.List"_qs, QVariantList{1.5, u"a"_qs}},
    };
    for (auto value = values.begin(); value != values.end(); ++value)
        mDefaults.Set(value.key(), value.value());
    ASSERT_TRUE(mDefaults.Save());

    const Defaults next(mFile);
    EXPECT_EQ(next.Keys(), values.keys());
    for (auto value = values.begin(); value != values.end(); ++value)
        EXPECT_EQ(next.Value(value.key()), value.value()) << value.key().toStdString();
}

TEST_F(DefaultsTest, ReadsNumbersAsTextAndBack)
{
    // One stored value and what each typed reader makes of it. Text is read as a number from its
    // start, so " 42.5 mm" gives 42.5, and the integer reader cuts off the fraction: -2.75 gives
    // -2. A number too large for the integer type gives the largest one, and lists or missing
    // values give zero, false or empty text.
    struct Case
    {
        QVariant value;
        bool flag;
        qlonglong integer;
        double real;
        const char* text;
    };
    const Case table[] = {
        {7, true, 7, 7, "7"},
        {-2.75, true, -2, -2.75, "-2.75"},
        {true, true, 1, 1, "1"},
        {u" 42.5 mm"_qs, true, 42, 42.5, " 42.5 mm"},
        {u"YES"_qs, true, 0, 0, "YES"},
        {u"information"_qs, false, 0, 0, "information"},
        {u"0"_qs, false, 0, 0, "0"},
        {1e300, true, std::numeric_limits<qlonglong>::max(), 1e300, "1e+300"},
        {QVariantList{1}, false, 0, 0, ""},
        {QVariant(), false, 0, 0, ""},
    };
    for (const Case& row : table) {
        mDefaults.Set(u"key"_qs, row.value);
        EXPECT_EQ(mDefaults.Bool(u"key"_qs), row.flag) << row.text;
        EXPECT_EQ(mDefaults.Integer(u"key"_qs), row.integer) << row.text;
        EXPECT_EQ(mDefaults.Real(u"key"_qs), row.real) << row.text;
        EXPECT_EQ(mDefaults.Text(u"key"_qs), QLatin1String(row.text)) << row.text;
    }
}

TEST_F(DefaultsTest, SavesManyChangesTogetherAMomentLater)
{
    for (int i = 0; i < 100; ++i)
        mDefaults.Set(u"key"_qs, i);
    // The event loop has not run yet, so nothing may have been written.
    EXPECT_FALSE(QFile::exists(mFile));
    // Lets the event loop run until the file appears, for at most ten seconds.
    for (QDeadlineTimer deadline(10'000); !QFile::exists(mFile) && !deadline.hasExpired();)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
    EXPECT_EQ(Defaults(mFile).Integer(u"key"_qs), 99);
}

TEST_F(DefaultsTest, AnnouncesChangesOnly)
{
    mDefaults.Set(u"a"_qs, 1);
    // An equal value is no change and is not announced.
    mDefaults.Set(u"a"_qs, 1);
    mDefaults.Set(u"b"_qs, u"text"_qs);
    // A null string removes the key, which is the second announcement of b. The Remove() after it
    // finds nothing and stays silent.
    mDefaults.Set(u"b"_qs, QString());
    mDefaults.Remove(u"b"_qs);
    EXPECT_THAT(mHeard, ElementsAre("a", "b", "b"));
    EXPECT_EQ(mDefaults.Keys(), QStringList{u"a"_qs});
}

TEST_F(DefaultsTest, ATemporaryValueIsAnnouncedButNeverSaved)
{
    mDefaults.Set(u"key"_qs, 1);
    mHeard.clear();
    {
        // Held by a pointer so that it can end before the inner one, against the usual order of
        // scopes.
        auto outer = std::make_unique<TemporaryDefault>(u"key"_qs, 2, mDefaults);
        const TemporaryDefault inner(u"key"_qs, 3, mDefaults);
        EXPECT_THAT(mHeard, ElementsAre("key", "key"));
        EXPECT_EQ(mDefaults.Integer(u"key"_qs), 3);
        outer.reset();
        // Changes the value underneath: readers still see 3 and hear nothing, but 4 is what gets
        // saved.
        mDefaults.Set(u"key"_qs, 4);
        EXPECT_EQ(mDefaults.Integer(u"key"_qs), 3);
        EXPECT_TRUE(mDefaults.Save());
        EXPECT_EQ(Defaults(mFile).Integer(u"key"_qs), 4);
        EXPECT_THAT(mHeard, ElementsAre("key", "key"));
    }
    // The end of the inner value uncovers 4, and this visible change is announced.
    EXPECT_THAT(mHeard, ElementsAre("key", "key", "key"));
    EXPECT_EQ(mDefaults.Integer(u"key"_qs), 4);
}

TEST_F(DefaultsTest, RefusesWhatWouldSpoilTheFile)
{
    mDefaults.Set(u"good"_qs, 1);
    // A point has no form in a property list, so it is refused and the other values can still be
    // saved.
    mDefaults.Set(u"bad"_qs, QPointF(1, 2));
    EXPECT_FALSE(mDefaults.Contains(u"bad"_qs));
    EXPECT_TRUE(mDefaults.Save());
}

TEST_F(DefaultsTest, KeepsTheValuesOfAnotherRunningCopy)
{
    Defaults other(mFile);
    mDefaults.Set(u"mine"_qs, 1);
    // This copy was opened before "mine" was saved, so its own save must merge with the file
    // instead of replacing it.
    other.Set(u"theirs"_qs, 2);
    EXPECT_TRUE(mDefaults.Save());
    EXPECT_TRUE(other.Save());
    EXPECT_EQ(Defaults(mFile).Keys(), QStringList({u"mine"_qs, u"theirs"_qs}));
}

TEST_F(DefaultsTest, SetsADamagedFileAside)
{
    mDefaults.Set(u"key"_qs, 1);
    ASSERT_TRUE(mDefaults.Save());
    QFile file(mFile);
    ASSERT_TRUE(file.resize(file.size() / 2));
    // Opening the damaged file yields no values and leaves it under another name.
    EXPECT_THAT(Defaults(mFile).Keys(), IsEmpty());
    EXPECT_TRUE(QFile::exists(mFile + u".damaged"_qs));

    // This object still has "key" in memory, so the save restores it together with "next".
    mDefaults.Set(u"next"_qs, 2);
    EXPECT_TRUE(mDefaults.Save());
    EXPECT_EQ(Defaults(mFile).Keys(), QStringList({u"key"_qs, u"next"_qs}));
}

// A child process saves in a loop until it is killed, and the parent then checks that the file
// holds one complete save. Both numbers are set to the same value before each save, so a mixture
// of two saves would show as a difference.
TEST_F(DefaultsTest, SurvivesAKillAtAnyMoment)
{
    const QString filler(20'000, u'x');
    mDefaults.Set(u"a"_qs, 0);
    mDefaults.Set(u"b"_qs, 0);
    mDefaults.Set(u"filler"_qs, filler);
    ASSERT_TRUE(mDefaults.Save());
    qlonglong last = 0;
    for (int round = 0; round < 20; ++round) {
        int firstSave[2];
        ASSERT_EQ(pipe(firstSave), 0);
        const pid_t child = fork();
        if (child == 0) {
            for (qlonglong i = last + 1;; ++i) {
                mDefaults.Set(u"a"_qs, i);
                mDefaults.Set(u"b"_qs, i);
                mDefaults.Save();
                if (i == last + 1)
                    close(firstSave[1]);
            }
        }
        // The parent must close its own writing end, or read() would wait for ever instead of
        // reporting the end of the pipe.
        close(firstSave[1]);
        char nothing;
        EXPECT_EQ(read(firstSave[0], &nothing, 1), 0); // returns when the child closes the pipe
        close(firstSave[0]);
        // The delay grows from 5 to about 37 milliseconds over the rounds, so that the kills hit
        // different moments of a save.
        usleep(5'000 + round * 1'700);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        const Defaults survivor(mFile);
        ASSERT_EQ(survivor.Text(u"filler"_qs), filler);
        ASSERT_EQ(survivor.Integer(u"a"_qs), survivor.Integer(u"b"_qs));
        // The next child counts on from the value that survived.
        last = survivor.Integer(u"a"_qs);
    }
    EXPECT_GT(last, 0);
}

} // namespace
