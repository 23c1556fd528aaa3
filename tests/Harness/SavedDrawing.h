#pragma once

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <gtest/gtest.h>

#include <QImage>

#include <memory>

// Functions to save and open whole drawings:
//
//     const std::unique_ptr<TGDB> again = SavedAndOpened(drawing);
//     EXPECT_TRUE(SamePicture(Picture(*again), Picture(drawing), "name"));
//
// For tests that link the drawing database.

constexpr qint64 kCurrentFormat = 94;
constexpr qint64 kPreviousFormat = 69;

/// The drawing as the content of a file.
inline QByteArray Saved(TGDB& drawing, qint64 version = kCurrentFormat, bool omitPreview = true)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    stream.SetStreamVersion(version);
    EXPECT_TRUE(drawing.Put(stream, omitPreview));
    return stream.StreamData();
}

/// Throws an exception if the file is rejected.
inline std::unique_ptr<TGDB> Opened(const QByteArray& file)
{
    TGSimpleStream stream(file, TGStreamBase::kWithHeader);
    auto drawing = std::make_unique<TGDB>();
    drawing->Get(stream);
    return drawing;
}

inline std::unique_ptr<TGDB> SavedAndOpened(TGDB& drawing, qint64 version = kCurrentFormat)
{
    return Opened(Saved(drawing, version));
}

/// Draws the visible objects on white, with one pixel per point.
inline QImage Picture(TGDB& drawing)
{
    QImage image(QSizeF(drawing.DrawingSize().h, drawing.DrawingSize().v).toSize(), QImage::Format_RGB32);
    image.fill(Qt::white);
    {
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        drawing.DrawDB(TGStrokeworks::Create(&context, 1, true, 0.1).get());
    }
    return image;
}
