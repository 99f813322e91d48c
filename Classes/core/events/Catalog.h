#pragma once

#include "core/Events.h"
#include "protocol/WebProtocol5.h"

namespace events {

/// The tab's id.
inline constexpr EventOf<int> TO_HOME_TAB_ACTION{"TO_HOME_TAB_ACTION"};
inline constexpr EventOf<> HOMEPAGESCENE_UPDATE_INDEX_CONTENT{"HOMEPAGESCENE_UPDATE_INDEX_CONTENT"};
inline constexpr EventOf<ptc::get_reddot_list::response> HOMEPAGE_REDDOT_UPDATE{"HOMEPAGE_REDDOT_UPDATE"};
/// The user has switched the dot of the rewarded videos on or off.
inline constexpr EventOf<> HOMEPAGE_REDDOT_UPDATE1{"HOMEPAGE_REDDOT_UPDATE1"};
inline constexpr EventOf<> HOMEPAGE_TAB_REDDOT_UPDATE{"HOMEPAGE_TAB_REDDOT_UPDATE"};
inline constexpr EventOf<> update_red_point{"update_red_point"};
inline constexpr EventOf<> infolist_update{"infolist_update"};

/// The user has written, changed or deleted their comment on a game.
inline constexpr EventOf<> update_gamedetail_comment_list{"update_gamedetail_comment_list"};
/// Its id.
inline constexpr EventOf<int> comment_deleted{"comment_deleted"};
/// ChosenSave names the save that was made of a failed one's backup.
inline constexpr EventOf<> upload_save_faile_use_tmp_action{"upload_save_faile_use_tmp_action"};

// The head frame or the skin that was bought.
inline constexpr EventOf<ptc::GoodsType> updata_title_status{"updata_title_status"};
inline constexpr EventOf<ptc::GoodsType> updata_skip_status{"updata_skip_status"};

/// The item of a list on a game's page that is to have the focus when the user comes back.
inline constexpr EventOf<Widget*> share_video_list_by_game_id{"share_video_list_by_game_id"};
/// The same in the shop.
inline constexpr EventOf<Widget*> get_goods_type{"get_goods_type"};

/// A key of the search screen's keypad; 8 deletes.
inline constexpr EventOf<char> searchscene_input{"searchscene_input"};
/// A hot word that the user has chosen.
inline constexpr EventOf<std::string> searchscene_searchstring{"searchscene_searchstring"};

}  // namespace events
