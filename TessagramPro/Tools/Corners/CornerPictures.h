#pragma once

class HelpPicture;

// Draw the help pictures of the corner tools.

void PictureFillet(HelpPicture& picture);
void PictureChamfer(HelpPicture& picture);
void PictureExtensionArc(HelpPicture& picture);
void PictureJoggle(HelpPicture& picture);
void PictureBisector(HelpPicture& picture);
