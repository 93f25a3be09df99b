/*
 * Gives names to the four-character codes of a refusal, so that its handler can compare
 * WWWRecoverbleError::Status() with a constant. The values are text, not numbers, and their
 * leading zeros count: "0001" does not equal "1". Status() is a std::string, so == compares
 * characters; between one of these constants and another const char* it would compare addresses. A
 * switch cannot take them either, so handlers need a chain of comparisons or a lookup.
 */
#pragma once

#include "foundations/Using.h"

// The reasons for which the server refuses a request. The first two digits name the area.
namespace rosarium::Statuses {

// server
inline constexpr const char* SystemError = "0001";
inline constexpr const char* PlatformAuthError = "0002";
// A refusal like the others, even if waiting might help: WWWClient shows its retry notice only for
// HTTP status 0. Whoever wants to try again after "0003" has to arrange it in the onFail handler.
inline constexpr const char* ServerBusy = "0003";
inline constexpr const char* DatabaseError = "0004";
// A code of its own, not a fallback. A status without a constant, such as "0113", does not equal
// "0005", so a handler still needs a default branch.
inline constexpr const char* UnknownError = "0005";
inline constexpr const char* PHPError = "0006";

// parameters
inline constexpr const char* ParametersError = "0101";
inline constexpr const char* SelectRouteError = "0102";
inline constexpr const char* NotOpenCharaError = "0103";
inline constexpr const char* NotSelectCharaError = "0104";
inline constexpr const char* NotCharaCdError = "0105";
inline constexpr const char* NotMessageIdError = "0106";
inline constexpr const char* NotStoryCompBonusObjecterror = "0107";
// Has its place in area 01, while other ticket codes are in 06: "0603", "0604", "0607" and "0628".
// A test for the prefix "06" passes over this one.
inline constexpr const char* NotHaveStoryTicketError = "0108";
inline constexpr const char* BuyItemCountError = "0109";
inline constexpr const char* CodeChangeTypeError = "0110";
inline constexpr const char* StillCdIsNullError = "0111";
inline constexpr const char* ConfStoryEndLetterError = "0112";
// The values jump from "0112" to "0114" here, and from "0116" to "0118" below. The text must match
// what the server sends, so a new line must never renumber those after it.
inline constexpr const char* ImageTypeError = "0114";
// The scenario event has its own counterpart, "3006". A screen that can meet both must compare
// with both.
inline constexpr const char* FriendSearchCodeError = "0115";
inline constexpr const char* MypageAvatarTypeError = "0116";
inline constexpr const char* GetPresentIdError = "0118";
inline constexpr const char* ItemCategoryTypeError = "0119";
inline constexpr const char* NotSoundMstIdError = "0120";
inline constexpr const char* NotfileError = "0121";
// Format, validity and future date are three separate codes, and a birthday has yet another among
// the text checks, "0213". Matching "0122" alone covers none of the others.
inline constexpr const char* DateFormatError = "0122";
inline constexpr const char* DateValidityError = "0123";
inline constexpr const char* DateFutureError = "0124";
inline constexpr const char* MstTableNameError = "0125";

// text checks
inline constexpr const char* TextContainsEmailAddr = "0201";
inline constexpr const char* TextContainsPhoneNumber = "0202";
inline constexpr const char* TextContainsEmoji = "0203";
// Message texts have a parallel set further down: "0211" beside this one, "0209" beside "0207" and
// "0210" beside "0208". Code shared by message and other input has to match both sets.
inline constexpr const char* TextContainsNgWord = "0204";
inline constexpr const char* TextContainsURL = "0205";
inline constexpr const char* TextValidationErrorForZTK = "0206";
inline constexpr const char* TextNotInput = "0207";
inline constexpr const char* TextLengthIsOutOfRange = "0208";
inline constexpr const char* MessageTextNullError = "0209";
inline constexpr const char* MessageTextMaxLengthError = "0210";
inline constexpr const char* MessageTextNgWordError = "0211";
// Not the same as NotMessageIdError, "0106", which is in the parameter area.
inline constexpr const char* NotExistMessageError = "0212";
inline constexpr const char* NotBirthdayFormat = "0213";

// friends and block list
inline constexpr const char* BlacklistUserError = "0301";
inline constexpr const char* NotBlacklistUserError = "0302";
inline constexpr const char* BlacklistMaxCountError = "0303";
// Six names from here to "0316" are spelled "UsesrFriend". A search for "UserFriend" finds "0317",
// "0318" and "0321" but misses these, so search by value or by the spelling used here.
inline constexpr const char* UsesrFriendMaxError = "0304";
inline constexpr const char* NotFriendError = "0305";
inline constexpr const char* TodaySocialError = "0306";
inline constexpr const char* NotFriendInviteError = "0307";
inline constexpr const char* NotFriendApplyError = "0308";
inline constexpr const char* NotMatchFriendStatusError = "0309";
inline constexpr const char* SelfFriendDataError = "0310";
inline constexpr const char* FriendKeyError = "0311";
// Shares the start of its name with "0304", "0313" and "0314", but all four are separate codes.
// Compare the full status; catching one does not catch the rest.
inline constexpr const char* UsesrFriendMaxMeError = "0312";
inline constexpr const char* UsesrFriendMaxMeAllError = "0313";
inline constexpr const char* UsesrFriendMaxMeSingleError = "0314";
inline constexpr const char* UsesrFriendApplyMaxError = "0315";
inline constexpr const char* UsesrFriendInviteMaxError = "0316";
inline constexpr const char* ApplyErrorByMaxUserFriend = "0317";
inline constexpr const char* ApplyErrorByMaxFriendUserFriend = "0318";
// Refusals of an application by cause have codes of their own: this is not BlacklistUserError,
// "0301", although both names mention the blacklist.
inline constexpr const char* ApplyErrorByBlacklistUser = "0319";
inline constexpr const char* ApplyErrorByFriendAlready = "0320";
inline constexpr const char* UserFriendDataError = "0321";
// Easily mixed up with "0320", ApplyErrorByFriendAlready. Here the name speaks of an application
// that already exists, there of a friend; a handler that treats them alike must list both.
inline constexpr const char* FriendApplyAlreadyError = "0322";
inline constexpr const char* CancelErrorByFriendAlready = "0323";

// stills
inline constexpr const char* UserStillDataError = "0401";
inline constexpr const char* StillMstDataError = "0402";

// letters
inline constexpr const char* LetterMstDataError = "0501";
inline constexpr const char* UserLetterDataError = "0502";
inline constexpr const char* AcceptLetterDataError = "0503";
inline constexpr const char* LetterTypeError = "0504";

// story, missions and tutorial
inline constexpr const char* UserStoryDataError = "0601";
inline constexpr const char* UserChapterDataError = "0602";
inline constexpr const char* UserTicketDataError = "0603";
inline constexpr const char* UserNextTicketDataError = "0604";
inline constexpr const char* StoryMstDataError = "0605";
inline constexpr const char* StoryChapterMstDataError = "0606";
inline constexpr const char* StoryTicketMstDataError = "0607";
inline constexpr const char* StorySceneMstDataError = "0608";
inline constexpr const char* MissionMstDataError = "0609";
inline constexpr const char* ParameterMissionMstDataError = "0610";
inline constexpr const char* RouteMissionMstDataError = "0611";
inline constexpr const char* AvatarMissionMstDataError = "0612";
inline constexpr const char* GachaMissionMstDataError = "0613";
inline constexpr const char* MissionGroupMstDataError = "0614";
inline constexpr const char* PremiereRouteMissionCompleteError = "0615";
// This name is also the tail of PremiereRouteMissionCompleteError, "0615". A plain text search for
// it finds both, so take care when renaming or replacing.
inline constexpr const char* RouteMissionCompleteError = "0616";
// Avatar trouble within a mission is reported in area 06. The avatar area has its own
// NotHaveAvatarError, "1007", which does not equal this "0617".
inline constexpr const char* AvatarMissionNotHaveAvatarError = "0617";
inline constexpr const char* AvatarMissionNotEquipAvatarError = "0618";
inline constexpr const char* ParameterMissionCompleteError = "0619";
inline constexpr const char* HaveAnotherStoryError = "0620";
inline constexpr const char* GachaMissionCompleteError = "0621";
// Tutorial codes are not kept together: "0622" to "0624" and "0632" are in this area, and others
// form area 20. No single prefix selects them.
inline constexpr const char* AvatarGrantTutorialError = "0622";
inline constexpr const char* Phase01EndTutorialError = "0623";
inline constexpr const char* Phase03EndTutorialError = "0624";
inline constexpr const char* UserStoryCompLogDataError = "0626";
inline constexpr const char* UserMissionDataError = "0627";
inline constexpr const char* UserBuyTicketDataError = "0628";
inline constexpr const char* NewStoryStartError = "0629";
inline constexpr const char* MissionOccurringError = "0630";
inline constexpr const char* FirstClearError = "0631";
inline constexpr const char* NotTutorialComp = "0632";
inline constexpr const char* SpecialStoryReadError = "0633";
inline constexpr const char* SpecialStoryMstDataError = "0634";
inline constexpr const char* ProgressTypeError = "0635";
inline constexpr const char* NotRouteError = "0636";
inline constexpr const char* AcquiredStoryError = "0637";
// Spelled with an extra "o", as is the next name; a search for "NotEnoughKey" or "NotEnoughPoint"
// does not find them.
inline constexpr const char* NotEnoughoKeyError = "0638";
// Gacha has separate codes whose names speak of points, "0902" and "0906". A common reaction to a
// lack of points cannot rest on this one alone.
inline constexpr const char* NotEnoughoPointError = "0639";
inline constexpr const char* PrologueInvalidStatusError = "0640";

// characters
inline constexpr const char* ChangeCharaError = "0701";
inline constexpr const char* CharaMstDataError = "0702";
inline constexpr const char* UserCharaAvatarDataError = "0703";

// user
inline constexpr const char* ChangeNameError = "0801";
inline constexpr const char* UserDataError = "0802";
// Character codes are split between two areas: this one is "0803", while CharaMstDataError and
// UserCharaAvatarDataError are "0702" and "0703".
inline constexpr const char* UserCharaDataError = "0803";
inline constexpr const char* UserStatusDataError = "0804";
inline constexpr const char* UserItemNullError = "0805";
inline constexpr const char* UserInitRequestError = "0806";

// gacha
inline constexpr const char* GachaMstDataError = "0901";
inline constexpr const char* GachaPlayPointShortError = "0902";
inline constexpr const char* GachaPresentItemError = "0903";
inline constexpr const char* NotFreeGachaError = "0904";
inline constexpr const char* FirstPlayMultiError = "0905";
inline constexpr const char* GachaPointError = "0906";
inline constexpr const char* GachaTypeError = "0907";
inline constexpr const char* GachaItemCountError = "0908";
inline constexpr const char* GachaItemTypeError = "0909";
inline constexpr const char* GachaDataDeficienciesError = "0910";
inline constexpr const char* GachaDiscountError = "0911";

// avatar
inline constexpr const char* CategoryTypeError = "1001";
// Separate from CodeChangeTypeError, "0110", in the parameter area.
inline constexpr const char* CodeTypeError = "1002";
inline constexpr const char* SaveCodeError = "1003";
inline constexpr const char* AvatarImageError = "1004";
inline constexpr const char* UserAvatarCoordinateDataError = "1005";
inline constexpr const char* NotAvatarTypeError = "1006";
inline constexpr const char* NotHaveAvatarError = "1007";
inline constexpr const char* InitAvatarError = "1008";
inline constexpr const char* AvatarItemMstDataError = "1009";
inline constexpr const char* AvatarCategoryMstDataError = "1010";
inline constexpr const char* ExclusiveCharaAvatarError = "1011";
inline constexpr const char* DuplicatedCharaCategoryError = "1012";
inline constexpr const char* TooManySubCharasError = "1013";
// Three codes concern avatar locations, "1014" to "1016". AvatarLocationError is not a parent of
// the other two: equality with "1016" does not include them.
inline constexpr const char* NoSuchAvatarLocationError = "1014";
inline constexpr const char* AvatarLocationOverlapError = "1015";
inline constexpr const char* AvatarLocationError = "1016";
inline constexpr const char* CanNotLocateSameKindOfCharaError = "1017";
inline constexpr const char* DuplicateAvatarEquipError = "1018";
inline constexpr const char* NoMoreAvatarToObtain = "1019";
inline constexpr const char* OverMaxCapacityError = "1020";
inline constexpr const char* AttachmentAvatarDeleteError = "1021";
inline constexpr const char* AvatarItemCanNotDeletedError = "1022";

// stamina, take-over and minigame
inline constexpr const char* NotEnoughStaminaError = "1101";
inline constexpr const char* NotQueenChallengeError = "1102";
// Area 11 mixes subjects: take-over codes run from "1104" to "1109", between those for stamina and
// the minigame. Testing the prefix "11" would therefore treat a lack of stamina like a wrong
// password.
inline constexpr const char* InvalidPasswordFormatError = "1104";
inline constexpr const char* NoTakeoverProfileError = "1105";
inline constexpr const char* PasswordConfirmationError = "1106";
inline constexpr const char* TakeoverError = "1107";
inline constexpr const char* TakeoverNicknameSameUser = "1108";
inline constexpr const char* TakeoverNicknameNotFound = "1109";
inline constexpr const char* NotQueenChallengeLogError = "1110";
inline constexpr const char* MinigameUserISUnknown = "1112";
inline constexpr const char* ExcellentCountIsOverflow = "1113";
// One of three stamina codes, with "1101" and "1902" in the match area. They differ by what was
// attempted, so a general stamina notice has to list all three.
inline constexpr const char* NotEnoughStaminaToMinigame = "1114";
inline constexpr const char* CanNotMinigameByOneself = "1115";
// Not the opposite of "1113", despite the wording: that one is about another count, and each is a
// refusal by itself.
inline constexpr const char* ExcellentChainCountIsNotOverflow = "1116";
inline constexpr const char* MinigameDeckISUnknown = "1117";
inline constexpr const char* ExcellentCountIsShort = "1118";
inline constexpr const char* NotRivalDeckList = "1119";

// items
inline constexpr const char* ItemMstDataError = "1201";
inline constexpr const char* UserItemDataError = "1202";
inline constexpr const char* UserItemCountError = "1203";
inline constexpr const char* NotUseItemtError = "1204";
inline constexpr const char* ItemCategoryMstDataError = "1205";
inline constexpr const char* ExpiredItemError = "1206";
inline constexpr const char* TargetTableError = "1207";

// presents
inline constexpr const char* PresentItemMstDataError = "1301";
inline constexpr const char* UserGetPresentError = "1302";
inline constexpr const char* GetCategoryTypeError = "1303";
inline constexpr const char* AcceptLimitError = "1304";
// Related limits have other codes: UserItemCountError is "1203" and BuyShopItemCountMaxError is
// "1403".
inline constexpr const char* UserItemCountMaxError = "1305";

// shop
inline constexpr const char* NotSaleShopItemError = "1401";
inline constexpr const char* NotCanBuyShopItemError = "1402";
inline constexpr const char* BuyShopItemCountMaxError = "1403";
inline constexpr const char* IsAvatarItemError = "1404";
inline constexpr const char* NotGoldOrPointError = "1405";
// The shop values have several jumps, from "1405" to "1409" here and from "1414" to "1417" below.
// Read the value itself; it cannot be worked out from the place in the list.
inline constexpr const char* BuyItemError = "1409";
inline constexpr const char* ShopItemMstDataError = "1411";
// Both this and GemQuantityError, "1414", are refusals. The missing "Not" there does not mean that
// the quantity was accepted.
inline constexpr const char* NotGemQuantityError = "1412";
inline constexpr const char* GemQuantityError = "1414";
inline constexpr const char* BuyExtraClosetError = "1417";
inline constexpr const char* NotBuyCombinationError = "1418";
inline constexpr const char* UserParameterMaxError = "1419";
inline constexpr const char* NotStoryProgressNormalError = "1420";
// Carries the shop prefix although its name begins like those of area 30. A check for "30" misses
// it, and it is distinct from UserParameterMaxError, "1419".
inline constexpr const char* ScenarioEventUserParameterMaxError = "1421";
inline constexpr const char* EpilogueItemNoData = "1422";

// history store
inline constexpr const char* HistoryInterfaceError = "1501";
inline constexpr const char* HistoryMongodbPushError = "1502";
inline constexpr const char* HistoryMongodbRemoveError = "1503";
inline constexpr const char* HistoryMysqlPushError = "1504";
inline constexpr const char* HistoryMysqlRemoveError = "1505";
inline constexpr const char* HistorySettingError = "1506";
inline constexpr const char* HistoryRedisPushError = "1507";

// panel and daily missions
inline constexpr const char* PanelmissionLogDataError = "1601";
inline constexpr const char* PanelmissionMissionMstDataError = "1602";
// From here to "1607" the names speak of gacha, friends, stories, letters and the minigame, yet
// the prefix is 16. Sorting refusals by their first two digits puts them with the panel missions.
inline constexpr const char* GachaModelDataError = "1603";
inline constexpr const char* FriendModelDataError = "1604";
inline constexpr const char* StoryModelDataError = "1605";
inline constexpr const char* LetterModelDataError = "1606";
inline constexpr const char* MinigameModelDataError = "1607";
inline constexpr const char* MissionTypeError = "1608";
inline constexpr const char* DailymissionMstDataError = "1610";
inline constexpr const char* DailymissionDateChangeError = "1611";
// Other names for something already received or completed are elsewhere, such as
// RewardAlreadyReceivedError, "3301", which does not match this code.
inline constexpr const char* DailymissionReceivedError = "1612";
inline constexpr const char* DailymissionNotClearError = "1613";

// login stamps
inline constexpr const char* LoginstampMstDataError = "1701";
inline constexpr const char* LoginstampPanelMstDataError = "1702";
inline constexpr const char* LoginstampItemMstDataError = "1703";
inline constexpr const char* LoginstampDuplicateError = "1704";
inline constexpr const char* UserLoginstampDataError = "1705";

// cards
inline constexpr const char* NotHaveCard = "1801";
// The names compare at three levels: the card here, the abstract card in "1803" and the character
// in "1805". All three share the spelling "Containts", which a search must repeat.
inline constexpr const char* NotContaintsSameCard = "1802";
inline constexpr const char* NotContaintsSameAbstractCard = "1803";
inline constexpr const char* CardMstError = "1804";
inline constexpr const char* NotContaintsSameChara = "1805";
inline constexpr const char* DuplicateCardError = "1806";
inline constexpr const char* CardUnlockReadError = "1807";

// matches
inline constexpr const char* CanNotCommitNotFoundActiveMatch = "1901";
inline constexpr const char* NotHaveRequiredStaminaPoint = "1902";
inline constexpr const char* MatchMstError = "1903";

// tutorial avatar
inline constexpr const char* NotTutorialAvatar = "2001";
inline constexpr const char* NotExistTutorialAvatar = "2002";
inline constexpr const char* AlreadyCompletedAvatarTutorial = "2003";
inline constexpr const char* TutorialIdError = "2004";

// voices
inline constexpr const char* VoiceNotSelectedError = "2101";
inline constexpr const char* VoiceNotFoundError = "2102";
inline constexpr const char* UserVoiceNotOwnError = "2103";

// set sales
inline constexpr const char* CombinedSaleMstDataError = "2601";
inline constexpr const char* CombinedSaleItemMstDataError = "2602";
inline constexpr const char* CombinedSalePrMstDataError = "2603";
inline constexpr const char* CombinedSaleItemDetailMstDataError = "2604";

// scenario event
inline constexpr const char* NotPeriodScenarioEventError = "3001";
inline constexpr const char* NotCanUseItemFeverError = "3002";
inline constexpr const char* ScenarioEventGenericError = "3003";
inline constexpr const char* ScenarioEventUserDataError = "3004";
inline constexpr const char* ScenarioEventCharaMstDataError = "3005";
inline constexpr const char* ScenarioEventFriendSearchCodeError = "3006";
inline constexpr const char* ScenarioEventFriendSearchNoError = "3007";
inline constexpr const char* ScenarioEventFriendMinigameError = "3008";
inline constexpr const char* ScenarioEventFriendMinigameTakeError = "3009";

// collect event
inline constexpr const char* NotPeriodCollectEventError = "3101";
inline constexpr const char* CollectEventNoOverflowBonusError = "3102";
inline constexpr const char* CollectEventUseCollectItemOverError = "3103";
// Non-positive includes zero, so an amount of 0 belongs here, while an excessive amount has its
// own code, "3103".
inline constexpr const char* CollectEventUseCollectItemNonPositiveNumberError = "3104";
inline constexpr const char* CollectEventIllegalBonusError = "3105";
inline constexpr const char* CollectEventNoLoginTypeError = "3106";
inline constexpr const char* CollectEventIllegalFeverDataError = "3107";
inline constexpr const char* CollectItemMissingError = "3108";
inline constexpr const char* CollectEventResetMarathonError = "3109";
inline constexpr const char* CollectEventBVIDError = "3110";
// Still a refusal that the server sent. A connection that failed gives HTTP status 0 and no code
// at all, and WWWClient deals with that before onFail could be called.
inline constexpr const char* CollectEventNetworkError = "3111";

// rewards
inline constexpr const char* RewardAlreadyReceivedError = "3301";

}  // namespace rosarium::Statuses
