#pragma once

#include <memory>

class QString;
class QWidget;

/// What becomes of lines where a new object touches them.
enum LineCutting { kLeave, kSplit, kCutBack };

/// A tool's choice of that, kept under a key of its own.
struct CuttingOption
{
    const char* key;
    const char* splitTitle;
    const char* cutBackTitle = nullptr; ///< none where the tool does not offer it

    LineCutting Value() const;
    std::unique_ptr<QWidget> Strip(const QString& table) const;
};
