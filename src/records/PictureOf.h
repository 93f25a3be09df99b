#pragma once

#include <string>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"

// Where the pictures of the masters' rows lie:
//
//     _face->Show(PictureOf::CharaFace(status.chara_cd));
//
// Their packages belong into the screen's plan.
namespace rosarium::PictureOf {

using Code = const std::string&;

// clang-format off

// Home frames have theirs here too, by their item_cd.
inline PictureFile Item(Code item)              { return {PackageTextureItem, "thumbnail/" + item + ".png"}; }
inline PictureFile Avatar(Code avatarItem)      { return {PackageTextureAvatar, "thumbnail/" + avatarItem + ".png"}; }

inline PictureFile CardThumbnail(Code card)     { return {PackageTextureCard, "thumbnail/" + card + ".png"}; }
inline PictureFile LongCard(Code card)          { return {PackageTextureCard, "long/" + card + ".png"}; }
// An animated card is shown by its template instead.
inline PictureFile FullSizeCard(Code card)      { return {NotPackageTextureCard, card + ".jpg"}; }

inline PictureFile StillThumbnail(Code still)   { return {PackageTextureStill, "thumbnail/" + still + ".png"}; }
inline PictureFile FullSizeStill(Code image)    { return {NotPackageTextureStill, image}; }  // its still_image_1

inline PictureFile CharaFace(Code chara)        { return {PackageTextureChara, chara + "/thumbnail/common.png"}; }
inline PictureFile CharaStory(Code chara)       { return {PackageTextureChara, chara + "/thumbnail/story.png"}; }
inline PictureFile CharaFilter(Code chara)      { return {PackageTextureChara, chara + "/collection/filter.png"}; }
inline PictureFile LetterSign(Code chara)       { return {PackageTextureChara, chara + "/collection/letter_sign.png"}; }

// For the choice of a partner.
inline PictureFile CharaSelect(Code chara)      { return {PackageTextureCharaSelection, chara + "/select2.png"}; }
inline PictureFile CharaVisual(Code chara)      { return {PackageTextureCharaSelection, chara + "/visual.png"}; }
inline PictureFile CharaButton(Code chara)      { return {PackageTextureCharaSelection, chara + "/button.png"}; }
inline PictureFile CharaSeason(Code chara)      { return {PackageTextureCharaSelection, chara + "/season.png"}; }
inline PictureFile CharaOutline(Code chara, Code outlineImageName) {
    return {PackageTextureCharaSelection, chara + "/outline/" + outlineImageName};
}

// clang-format on

}  // namespace rosarium::PictureOf
