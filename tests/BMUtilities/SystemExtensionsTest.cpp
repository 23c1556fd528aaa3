/*
 * Checks cursors, the state of the keys and the writing of dates. The log, the live keys and the
 * default locale belong to the whole process, so each test that replaces one puts it back. Cursors
 * are looked up by number, and the tests cover known numbers, unknown ones and pictures made from
 * old records.
 */
#include "BMUtilities/SystemExtensions.h"

#include "BMUtilities/Cursors.h"
#include "Platform/Input/Cursor.h"
#include "Platform/Input/InputState.h"
#include "QuorCommon/TGLog.h"

#include <gmock/gmock.h>

#include <QDateTime>
#include <QLocale>
#include <QPixmap>

using Platform::InputState::KeySet;

namespace {

// Is the log of the program for as long as it lives, and keeps faults apart from other lines so
// that a test can count them.
struct Lines : TGLogSink
{
    Lines() { SetLog(this); }
    ~Lines() { SetLog(nullptr); }
    bool Enabled(TGLogLevel) const override { return true; }
    void Write(TGLogLevel level, const QString& line) override
    {
        (level == TGLogLevel::Fault ? faults : others) += line;
    }

    QStringList faults, others;
};

} // namespace

TEST(Cursors, EveryNumberOfTheTableHasItsPictureAndHotSpot)
{
    const long ids[] = {0,   1,   5,   9,   102, 603, 605, 606, 607, 608, 609, 611, 629, 630, 634,
                        635, 636, 650, 651, 652, 653, 654, 655, 660, 661, 662, 663, 664, 665, 700};
    for (const long id : ids) {
        const auto cursor = GetTessagramCursor(id);
        // Ends the test at once, because the cursor is dereferenced below.
        ASSERT_TRUE(cursor) << id;
        // Cursors of the system have no pixmap to hold the hot spot against.
        const bool isSystems = cursor->shape() != Qt::BitmapCursor;
        EXPECT_TRUE(isSystems || cursor->pixmap().rect().contains(cursor->hotSpot())) << id;
    }
    EXPECT_EQ(GetTessagramCursor(606)->hotSpot(), QPoint(9, 9));
    EXPECT_EQ(GetTessagramCursor(102)->shape(), Qt::IBeamCursor);
}

TEST(Cursors, AnUnknownNumberIsReportedAndShowsTheArrow)
{
    Lines log;
    // Begins with a cursor that has a picture, so that the change to the arrow can be seen.
    SetIDCursor(660);
    EXPECT_EQ(Platform::CurrentCursor().shape(), Qt::BitmapCursor);
    // A lookup that finds nothing is silent; the fault comes from setting the cursor.
    EXPECT_FALSE(GetTessagramCursor(626));
    EXPECT_THAT(log.faults, testing::IsEmpty());
    // Twenty calls leave eleven lines: the same fault isn't logged without end.
    for (int i = 0; i < 20; ++i)
        SetIDCursor(42);
    EXPECT_EQ(log.faults.count("Unimplemented: cursorID: 42"), 11);
    EXPECT_EQ(Platform::CurrentCursor().shape(), Qt::ArrowCursor);
}

TEST(Cursors, ReadsThePictureOfAnOldRecord)
{
    // The first 32 bytes are the picture, the other 32 the mask, with the highest bit at the left.
    // 0xC0 is binary 11000000, so two pixels are opaque: the first is set and black, the second
    // isn't set and is white. A record one byte short gives no image.
    QByteArray record(64, 0);
    record[0] = char(0x80);  // the first pixel
    record[32] = char(0xC0); // that pixel and the one beside it are opaque
    const QImage image = CreateImageFromCursorRecord(record);
    EXPECT_EQ(image.pixelColor(0, 0), QColor(Qt::black));
    EXPECT_EQ(image.pixelColor(1, 0), QColor(Qt::white));
    EXPECT_EQ(image.pixelColor(2, 0).alpha(), 0);
    EXPECT_TRUE(CreateImageFromCursorRecord(record.left(63)).isNull());
}

TEST(SystemExtensions, KeepTheKeysAsReadLast)
{
    Platform::InputState::SetLiveKeys([] { return KeySet().set(55).set(47); });
    EXPECT_TRUE(BMU::IsCommandPeriodPressed());
    EXPECT_EQ(BMU::GetKeys(), BMU::KeyState().set(55).set(47));
    EXPECT_FALSE(BMU::IsContextKeyState()) << "Ctrl selects; it opens no menu";
    Platform::InputState::SetLiveKeys([] { return KeySet(); });
    // Must be asked before GetKeys, which reads the keys anew. This returns what was read last,
    // when 55 was still down.
    EXPECT_TRUE(BMU::CurrentKeyState()[55]);
    EXPECT_TRUE(BMU::GetKeys().none());
    Platform::InputState::SetLiveKeys({});
}

TEST(SystemExtensions, WriteDatesAsTheUserDoes)
{
    const QDateTime time(QDate(2024, 3, 5), QTime(16, 7));
    const QLocale before;
    QLocale::setDefault(QLocale("en_US"));
    // Some locale data puts this character before PM, some a plain blank. Both pass.
    constexpr char16_t kNarrowBlank = 0x202F;
    EXPECT_EQ(
        CreateTimeDateString(time, TimeDateStyle::Short, TimeDateStyle::Short).replace(kNarrowBlank, ' '),
        "3/5/24, 4:07 PM");
    EXPECT_EQ(CreateTimeDateString(time, TimeDateStyle::Long, TimeDateStyle::None), "March 5, 2024");
    // A number counts the seconds since the start of 2001 in UTC. The time is local, and secsTo
    // allows for the difference.
    const double seconds = QDateTime(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC).secsTo(time);
    EXPECT_EQ(CreateTimeDateString(seconds, TimeDateStyle::None, TimeDateStyle::Medium).left(7), "4:07:00");
    QLocale::setDefault(QLocale("de_DE"));
    EXPECT_EQ(CreateTimeDateString(time, TimeDateStyle::Short, TimeDateStyle::Short), "05.03.24, 16:07");
    QLocale::setDefault(before);
}
