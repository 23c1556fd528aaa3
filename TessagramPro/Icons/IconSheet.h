#pragma once

#include "Platform/Graphics/GraphicsContext.h"

#include <QPdfWriter>
#include <QSaveFile>

#include <optional>

/// A PDF file whose pages all have the same page box, with y increasing upward.
class IconSheet
{
public:
    IconSheet(const QString& path, const QString& creator, const QString& title, const QRectF& pageBox);

    bool IsOpen() const { return mFile.isOpen(); }
    /// Returns the same context for all pages. It is valid until Finish().
    Platform::GraphicsContext* NewPage();
    /// Writes the file, and only then replaces an older one. Returns false if the file could not be written.
    bool Finish();

private:
    QRectF mPageBox;
    QSaveFile mFile;
    QPdfWriter mWriter{&mFile};
    std::optional<Platform::GraphicsContext> mContext;
};
