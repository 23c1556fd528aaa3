/*
 * Fills a temporary folder with a picture and a property list, then reads them through a Bundle.
 * Missing files give null results, while a missing text gives its own key, so a caller still has
 * something to show.
 */
#include "Platform/Bundle.h"

#include "Platform/PropertyList.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

TEST(Bundle, GivesFilePictureAndTextByName)
{
    const QTemporaryDir folder;
    const auto path = [&](const char* name) { return folder.filePath(QString::fromLatin1(name)); };
    QImage door(3, 2, QImage::Format_RGB32);
    door.fill(Qt::red);
    ASSERT_TRUE(door.save(path("Door.png")));
    ASSERT_TRUE(Platform::PropertyList::WriteFile(path("Errors.plist"),
                                                  QVariantMap{{u"Full"_qs, u"The disk is full."_qs}}));

    const Platform::Bundle bundle(folder.path());
    EXPECT_EQ(bundle.File(u"Door.png"_qs), path("Door.png"));
    EXPECT_TRUE(bundle.File(u"Window.png"_qs).isNull());
    EXPECT_TRUE(bundle.Data(u"Errors.plist"_qs).startsWith("<?xml"));
    EXPECT_TRUE(bundle.Data(u"Window.png"_qs).isNull());
    // Pictures and text tables are asked for without their extensions, unlike File() and Data().
    EXPECT_EQ(bundle.Picture(u"Door"_qs).size(), QSize(3, 2));
    EXPECT_TRUE(bundle.Picture(u"Window"_qs).isNull());
    EXPECT_EQ(bundle.Text(u"Full"_qs, u"Errors"_qs), u"The disk is full."_qs);
    EXPECT_EQ(bundle.Text(u"Empty"_qs, u"Errors"_qs), u"Empty"_qs);
    EXPECT_EQ(bundle.Text(u"Save As…"_qs), u"Save As…"_qs);
}
