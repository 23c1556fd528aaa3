#pragma once

#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Forms/FormPane.h"

class QMenu;
class TGDBDocument;

/// The text bar of a drawing window: font, size, colours, style, alignment and spacing of what TextCommands.h
/// reaches. None of its controls takes the keyboard, so an edit goes on.
class TGTextInspectorController : public FormPane
{
public:
    explicit TGTextInspectorController(TGPtr<TGDBDocument> document);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    /// Null when it has closed.
    TGDrawingDocument* document() const;
    /// Read once for each refresh.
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
