/*
 * Compares pictures pixel by pixel and turns the outcome into a test result. MatchesPicture finds
 * the reference by the folder of the running test and hands both pictures to SamePicture, which
 * succeeds while the share of pixels beyond the tolerance is small enough. On failure, the
 * pictures are written to the output folder and the message tells where. With
 * TESSAGRAM_ACCEPT_PICTURES set, a missing or differing reference is replaced by the new picture
 * instead.
 */
#include "Harness/Pictures.h"

#include <QDir>
#include <QFileInfo>
#include <QImage>

#include <algorithm>
#include <cstdlib>

namespace {

// The largest distance in a single channel, not the sum: (10, 20, 30) and (12, 50, 30) with equal
// alpha differ by 30.
int Difference(QRgb a, QRgb b)
{
    return std::max({std::abs(qRed(a) - qRed(b)), std::abs(qGreen(a) - qGreen(b)),
                     std::abs(qBlue(a) - qBlue(b)), std::abs(qAlpha(a) - qAlpha(b))});
}

/// Shows pixels that differ within the tolerance in gray, and others in red.
QImage Differences(const QImage& picture, const QImage& expected, int level, qint64* beyond)
{
    QImage differences(picture.size(), QImage::Format_RGB32);
    for (int y = 0; y < picture.height(); ++y) {
        // Reading the lines as QRgb needs 32 bits per pixel, and the bounds come from `picture`
        // alone. The caller therefore converts both pictures and makes sure that their sizes are
        // equal.
        const auto* const a = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
        const auto* const b = reinterpret_cast<const QRgb*>(expected.constScanLine(y));
        auto* const line = reinterpret_cast<QRgb*>(differences.scanLine(y));
        for (int x = 0; x < picture.width(); ++x) {
            const int difference = Difference(a[x], b[x]);
            *beyond += difference > level;
            // With a level of 24, a difference of 24 becomes the gray 231, and 25 becomes red.
            line[x] = difference > level ? qRgb(255, 0, 0)
                                         : qRgb(255 - difference, 255 - difference, 255 - difference);
        }
    }
    return differences;
}

QString Written(const QImage& picture, const QString& name)
{
    const QString path = QStringLiteral(TESTS_OUTPUT_FOLDER "/") + name;
    // The name may contain folders, which saving a picture doesn't create.
    QDir().mkpath(QFileInfo(path).path());
    return picture.save(path) ? path : path + QStringLiteral(" (cannot be written)");
}

/// "Platform/Text" for a test in tests/Platform/Text/.
QString RunningTestFolder()
{
    // There is only a current test while one runs, so this can't be called from global
    // initialization.
    const QString file = QString::fromUtf8(testing::UnitTest::GetInstance()->current_test_info()->file());
    return QFileInfo(file).path().section(QStringLiteral("tests/"), -1);
}

} // namespace

testing::AssertionResult SamePicture(const QImage& picture, const QImage& expected, const QString& name,
                                     PictureTolerance tolerance)
{
    // A common format makes the pixels comparable. As it is premultiplied, colors under an alpha
    // of zero don't count as differences.
    constexpr auto kFormat = QImage::Format_ARGB32_Premultiplied;
    QString message;
    if (picture.size() != expected.size()) {
        message = QStringLiteral("The size is %1 × %2 instead of %3 × %4.")
                      .arg(picture.width())
                      .arg(picture.height())
                      .arg(expected.width())
                      .arg(expected.height());
    } else {
        qint64 beyond = 0;
        const QImage differences = Differences(picture.convertToFormat(kFormat),
                                               expected.convertToFormat(kFormat), tolerance.level, &beyond);
        // A picture of 100 × 100 pixels passes with up to 10 deviating pixels if the share is
        // 0.001.
        const double share = double(beyond) / (double(picture.width()) * picture.height());
        if (share <= tolerance.share)
            return testing::AssertionSuccess();
        message = QStringLiteral("%1 pixels (%2 %) differ.\n").arg(beyond).arg(100 * share, 0, 'f', 2) +
                  Written(differences, name + QStringLiteral(".differences.png"));
    }
    return testing::AssertionFailure()
           << qPrintable(message) << '\n'
           << qPrintable(Written(picture, name + QStringLiteral(".png"))) << '\n'
           << qPrintable(Written(expected, name + QStringLiteral(".expected.png")));
}

testing::AssertionResult MatchesPicture(const QImage& picture, const QString& name,
                                        PictureTolerance tolerance)
{
    const QString inFolder = RunningTestFolder() + u'/' + name;
    const QString reference = QStringLiteral(TESTS_FOLDER "/%1.png").arg(inFolder);
    const QImage expected(reference);
    const bool accepts = qEnvironmentVariableIntValue("TESSAGRAM_ACCEPT_PICTURES") != 0;
    if (expected.isNull() && !accepts)
        return testing::AssertionFailure()
               << "There is no reference " << qPrintable(reference) << " yet. The picture is "
               << qPrintable(Written(picture, inFolder + QStringLiteral(".png")));

    // A missing reference gets this far only when new pictures are accepted. It counts as a
    // failure, so that the picture is saved below.
    const testing::AssertionResult result =
        expected.isNull() ? testing::AssertionFailure() : SamePicture(picture, expected, inFolder, tolerance);
    if (result || !accepts)
        return result;
    return picture.save(reference) ? testing::AssertionSuccess()
                                   : testing::AssertionFailure() << "Cannot write " << qPrintable(reference);
}
