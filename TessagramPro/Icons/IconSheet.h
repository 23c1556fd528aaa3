#pragma once

#include "Platform/Graphics/GraphicsContext.h"

#include <QPdfWriter>
#include <QSaveFile>

#include <optional>

/// A PDF file whose pages all show the same box, with y upwards.
class IconSheet
{
public:
    IconSheet(const QString& path, const QString& creator, const QString& title, const QRectF& pageBox);

    bool IsOpen() const { return mFile.isOpen(); }
    /// The context is the same for all pages, and ends with Finish.
    Platform::GraphicsContext* NewPage();
    /// Only now the file takes the place of an older one. False when it could not be written.
    bool Finish();

private:
    QRectF mPageBox;
    QSaveFile mFile;
    QPdfWriter mWriter{&mFile};
    std::optional<Platform::GraphicsContext> mContext;
};
