#pragma once

#include <QByteArray>
#include <QImage>

#include <functional>

class QPDF;
class QPDFObjectHandle;

namespace Platform {

/// QPdfWriter supports little more than pixels. For everything else, it gets a small placeholder image, which
/// is found again and replaced in the finished file.
class PdfPlaceholders
{
public:
    /// The mark has 16 letters, and must be different for each kind of placeholder.
    explicit PdfPlaceholders(const char* mark) : mMark(mark) {}

    QImage For(size_t number) const;
    /// Calls the action once for each number, to replace its placeholder image. If the file contains several
    /// such images, for example in different layers, the others then show the same content.
    void ForEach(QPDF& file, const std::function<void(QPDFObjectHandle& image, size_t number)>& action) const;

private:
    QByteArray mMark;
};

/// Converts a placeholder image to a form: operators that paint the same unit square. They use one resource,
/// such as {"/XObject", "/Sheet", …}.
struct PdfResource
{
    const char* kind;
    const char* name;
    const QPDFObjectHandle& object;
};
void MakeForm(QPDFObjectHandle& image, const QByteArray& operators, const PdfResource& resource);

} // namespace Platform
