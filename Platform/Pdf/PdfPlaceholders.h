#pragma once

#include <QByteArray>
#include <QImage>

#include <functional>

class QPDF;
class QPDFObjectHandle;

namespace Platform {

/// Qt's writer of PDF files takes pixels and knows little else. For what it cannot take it is given a small
/// image, by which the place is found when the file is complete.
class PdfPlaceholders
{
public:
    /// 16 letters, by which they differ from those of others.
    explicit PdfPlaceholders(const char* mark) : mMark(mark) {}

    QImage For(size_t number) const;
    /// Calls the action for all that are in the file, each once, however often it is drawn.
    void ForEach(QPDF& file, const std::function<void(QPDFObjectHandle& image, size_t number)>& action) const;

private:
    QByteArray mMark;
};

/// Turns such an image into a form, which is painted by operators and fills the same unit square. They name
/// one resource, such as {"/XObject", "/Sheet", …}.
struct PdfResource
{
    const char* kind;
    const char* name;
    const QPDFObjectHandle& object;
};
void MakeForm(QPDFObjectHandle& image, const QByteArray& operators, const PdfResource& resource);

} // namespace Platform
