#pragma once

#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Forms/FormPane.h"

class QMenu;
class TGDBDocument;

/// The text bar of a drawing window: font, size, colors, style, alignment and spacing. TextCommands.h
/// describes what they apply to. None of its controls takes the keyboard focus, so an edit continues.
class TGTextInspectorController : public FormPane
{
public:
    explicit TGTextInspectorController(TGPtr<TGDBDocument> document);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    /// Null if it has been closed.
    TGDrawingDocument* document() const;
    /// Read only once for each refresh.
    const CommonTextAttributes& commonAttributes();
    void DidRefresh() override { mCommonAttributes.reset(); }

    FormRow& addPopUp(const char* outlet, const char* tip, const QString& widest,
                      void (*fill)(TGDrawingDocument&, QMenu&), std::function<QString()> title);
    FormRow& addColorWell(const char* outlet, const char* tip,
                          std::optional<Platform::Color> CommonTextAttributes::*color,
                          void (*set)(TGDrawingDocument&, const Platform::Color&));
    void addSwitch(const char* name, const char* tip, qint64 command);

    TGPtr<TGDBDocument> mDocument;
    std::optional<CommonTextAttributes> mCommonAttributes;
};
