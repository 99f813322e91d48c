/*
 * Shows the chosen playground and substitute, and saves the pair to the service. Lists and
 * configuration are shared by pointer: a selection dialog writes its choice into the configuration
 * and emits update_playgroud_config, on which showChoice redraws both slots. LoadNewInfo refills
 * the lists and tells an open selection dialog to rebuild its tiles. SaveConfig sends the two ids
 * and closes the dialog when the service accepts them.
 */
#include "ninja/teams/NinjaArenaSelectPlaygroudSubstituteDialog.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/events/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaRules.h"
#include "ninja/cards/NinjaScreen.h"
#include "ninja/teams/SelectItemDialog.h"
#include "protocol/WebProtocol7.h"
#include "ui/Spending.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"

bool NinjaArenaSelectPlaygroudSubstituteDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addNinjaPanel(this, tr("ninaj_select_playgroud_sub_dialog_title"));
  substitute_ = addSlot(panel, 87, 300, "image/ninja_default_substitute_img.png", [this] {
    make<SelectSubstituteDialog>(parentNode(), substitutes_, config_)->ownedBy(this)->show();
  });
  playground_ = addSlot(panel, 451, 600, "image/ninja_default_playgroud_img.png", [this] {
    make<SelectPlaygroudDialog>(parentNode(), playgrounds_, config_)->ownedBy(this)->show();
  });
  // Writes to both slots, so they have to exist by now.
  showChoice();
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("common_sure"), {ninjaPanelMiddle, 102, anchor::bottom},
                                      [this] { SaveConfig(); }));
  on(this, events::update_playgroud_config, [this] { showChoice(); });
  whenOutdated(this, [this](std::function<void()> known) { LoadNewInfo(std::move(known)); });
  return true;
}

// For a width of 300 the tile is 310 by 310 and the picture sits 5 inside it, so the highlight
// beneath shows as a frame while pressed. The name belongs to the panel, centred over the tile.
auto NinjaArenaSelectPlaygroudSubstituteDialog::addSlot(Node* panel, float x, float width, const std::string& standIn,
                                                        OnClick onClick) -> Slot {
  const Size size{width + 10, 310};
  Tile* tile = add(panel, Tile::create(), {x, 296, anchor::bottomLeft, size});
  tile->addClickEventListener(onClick);
  ImageView* highlight = addNineSlice(tile, "image/gamelist_item_select.png", {0, 0, anchor::bottomLeft, size});
  tile->setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  auto* picture = add(tile, AnyImageView::create(), {5, 5, anchor::bottomLeft, {width, 300}});
  picture->loadTexture(standIn);
  return {picture, addText(panel, "", 32, {x + size.width / 2, 290, anchor::top})->setOneLine(width)};
}

void NinjaArenaSelectPlaygroudSubstituteDialog::showChoice() {
  for (const ptc::NinjaPlaygroud& playground : *playgrounds_) {
    if (playground.get_bg_id() != config_->get_bg_id()) continue;
    playground_.picture->setImageURL(playground.get_pic());
    playground_.name->setString(playground.get_name());
  }
  for (const ptc::NinjaSub& substitute : *substitutes_) {
    if (substitute.get_sub_id() != config_->get_sub_id()) continue;
    substitute_.picture->setImageURL(substitute.get_pic());
    substitute_.name->setString(substitute.get_sub_name());
  }
}

// Takes the two lists from the reply but not its setting, so a choice that is not yet saved stays
// in the configuration.
void NinjaArenaSelectPlaygroudSubstituteDialog::LoadNewInfo(std::function<void()> known) {
  askServer(this, ninjaAction(game_, Global::WEB_A_SELECT_NINJA), ptc::getSelectNinjaList(),
            [this, known](const ptc::getSelectNinjaList::response& reply) {
              *playgrounds_ = reply.get_info().get_bg();
              *substitutes_ = reply.get_info().get_sub();
              // Both lists are replaced before either event goes out, because the listeners read
              // them through the same pointers.
              emit(events::refresh_playgroud_list);
              emit(events::refresh_sub_list);
              // Empty when SaveConfig asks, and calling an empty function would throw.
              if (known) known();
            });
}

void NinjaArenaSelectPlaygroudSubstituteDialog::SaveConfig() {
  ptc::NinjaPlayGroudConfigSave request;
  request.set_bg_id(config_->get_bg_id());
  request.set_sub_id(config_->get_sub_id());
  const auto saved = [this](const ptc::NinjaPlayGroudConfigSave::response&) {
    NorvaAnalytics(119, sf("playgroud=%d-sub_id=%d", config_->get_bg_id(), config_->get_sub_id()));
    PopToast(tr("ninja_save_config_success_tips"));
    dismiss();
  };
  const auto refused = [this](const ServerFailure& failure) {
    // The dialog stays open after a refusal, so the user can choose again from the new lists.
    if (failure.code == 0) LoadNewInfo();  // what was chosen may have expired
  };
  askServer(this, request, saved, refused);  // the service keeps this under one module for both games
}
