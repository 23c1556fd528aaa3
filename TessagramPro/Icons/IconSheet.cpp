/*
 * Writes pages to a PDF through one context that lives from the first NewPage() to Finish().
 */
#include "TessagramPro/Icons/IconSheet.h"

#include <tuple>

IconSheet::IconSheet(const QString& path, const QString& creator, const QString& title, const QRectF& pageBox)
    : mPageBox(pageBox), mFile(path)
{
    std::ignore = mFile.open(QIODevice::WriteOnly);
    mWriter.setCreator(creator);
    mWriter.setTitle(title);
    mWriter.setPageSize(QPageSize(pageBox.size(), QPageSize::Point, {}, QPageSize::ExactMatch));
    mWriter.setPageMargins({});
}

Platform::GraphicsContext* IconSheet::NewPage()
{
    // Painting begins on a first page, so only later calls add one.
    if (mContext)
        mWriter.newPage();
    else
        mContext.emplace(&mWriter).Concat(QTransform::fromTranslate(-mPageBox.x(), -mPageBox.y()));
    return &*mContext;
}

bool IconSheet::Finish()
{
    // The painting must end before the commit, so that the PDF is complete.
    mContext.reset();
    return mFile.commit();
}
