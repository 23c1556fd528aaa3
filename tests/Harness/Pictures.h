#pragma once

#include <gtest/gtest.h>

#include <QString>

class QImage;

/// Allows for small differences of fonts and antialiasing between library versions.
struct PictureTolerance
{
    int level = 24;       ///< how much a color component may differ, out of 255
    double share = 0.001; ///< the share of pixels that may differ by more
};

/// For pages with many small drawings, where a single line is a tiny share of the pixels. Qt 6.8 and later
/// antialias these lines differently.
inline constexpr PictureTolerance kEveryStroke{.level = QT_VERSION < QT_VERSION_CHECK(6, 8, 0) ? 24 : 64,
                                               .share = 0.00002};

/// For EXPECT_TRUE. Compares the picture with NAME.png in the folder of the running test's source file. If
/// they differ, the new picture and a picture of the differences are saved in the folder `test-output` of the
/// build, and the message names them. Run the test with TESSAGRAM_ACCEPT_PICTURES=1 to save new pictures as
/// references, and look at each before you commit it.
testing::AssertionResult MatchesPicture(const QImage& picture, const QString& name,
                                        PictureTolerance tolerance = {});

/// Compares two pictures of the same run. `name` is used for the files that are saved if they differ.
testing::AssertionResult SamePicture(const QImage& picture, const QImage& expected, const QString& name,
                                     PictureTolerance tolerance = {});
