#pragma once

#include <memory>

class QString;
class QWidget;

/// What happens to lines where a new object touches them.
enum LineCutting { kLeave, kSplit, kCutBack };

/// This choice for one tool, stored under its own key.
struct CuttingOption
{
    const char* key;
    const char* splitTitle;
    const char* cutBackTitle = nullptr; ///< null if the tool does not offer it

    LineCutting Value() const;
    std::unique_ptr<QWidget> Strip(const QString& table) const;
};
