#include "Platform/Graphics/Picture.h"

#include <gtest/gtest.h>

#include <QBuffer>

using Platform::Picture;

namespace {

QByteArray File(const QSize& size, const char* format)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    QBuffer file;
    EXPECT_TRUE(image.save(&file, format));
    return file.data();
}

} // namespace

TEST(Picture, IsReadAsFinelyAsItIsShown)
{
    const QSize whole(803, 601);
    const Picture photo(File(whole, "jpg")), drawing(File(whole, "png"));
    for (const Picture& picture : {photo, drawing}) {
        EXPECT_EQ(picture.Size(), whole);
        EXPECT_FALSE(picture.HasRead(0));
    }
    EXPECT_EQ(photo.Reduced(0.1).size(), QSize(101, 76));
    EXPECT_EQ(photo.Reduced(0.2).size(), QSize(201, 151));
    EXPECT_EQ(photo.Reduced(0.1).size(), QSize(101, 76)) << "it would be grainy otherwise";
    EXPECT_TRUE(photo.HasRead(0.25));
    EXPECT_FALSE(photo.HasRead(0.26));
    EXPECT_EQ(drawing.Reduced(0.1).size(), whole) << "thin lines would go";
    for (const Picture& picture : {photo, drawing}) {
        EXPECT_EQ(picture.Scaled({40, 30}).size(), QSize(40, 30));
        EXPECT_EQ(picture.Image().size(), whole);
        EXPECT_EQ(picture.Size(), whole);
    }
}

TEST(Picture, HasNoSizeOnceItIsFoundDamagedButKeepsItsFile)
{
    const QByteArray file = File({300, 200}, "png").chopped(60);
    const Picture picture(file);
    EXPECT_TRUE(picture.Image().isNull());
    EXPECT_TRUE(picture.Size().isEmpty());
    EXPECT_EQ(picture.File(), file);
}
