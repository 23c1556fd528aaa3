#pragma once

#include <gtest/gtest.h>

#include <QString>

class QImage;

/// Fonts and antialiasing vary a little from one library version to the next.
struct PictureTolerance
{
    int level = 24;       ///< the most by which a colour component may differ, of 255
    double share = 0.001; ///< of the pixels that may differ by more
};

/// For a sheet of many small pictures, of which one stroke is a tiny share. Newer versions of the toolkit
/// smooth its edges otherwise.
inline constexpr PictureTolerance kEveryStroke{.level = QT_VERSION < QT_VERSION_CHECK(6, 8, 0) ? 24 : 64,
                                               .share = 0.00002};

/// For EXPECT_TRUE. Compares with NAME.png in the folder of the running test's source file. Where they
/// differ, the new picture and one of the differences are written into the folder `test-output` of the build,
/// and the message names them. Run the test with TESSAGRAM_ACCEPT_PICTURES=1 to make new pictures the
/// references, and look at each before you commit it.
testing::AssertionResult MatchesPicture(const QImage& picture, const QString& name,
                                        PictureTolerance tolerance = {});

/// The same for two pictures of one run; `name` is for the files that are written where they differ.
testing::AssertionResult SamePicture(const QImage& picture, const QImage& expected, const QString& name,
                                     PictureTolerance tolerance = {});
