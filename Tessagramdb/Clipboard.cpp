#include "Tessagramdb/Clipboard.h"

#include "Tessagramdb/DB/TGDB.h"

// Objects travel as drawings, which cannot be written yet.

bool Copy(QClipboard*, TGPtr<TGDB>, TGPtr<TGDB>)
{
    return false;
}

bool Paste(QClipboard*, TGPtr<TGDB>, TGPtr<TGDB>)
{
    return false;
}
