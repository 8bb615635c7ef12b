/*
 * Binds each incoming bag message to the ItemController method that handles it. itemLayout is
 * given once for each list of items in a message, hence twice for the combine list.
 */
#include "features/bag/ItemMessage.h"

#include "features/bag/ItemController.h"

DEFINE_MESSAGES(ItemGCMessage)
{
    hear(MessageType::GC_ITEM_DATA_LIST, &ItemController::gc_item_data_list, itemLayout);
    hear(MessageType::GC_ITEM_REMOVE, &ItemController::gc_item_remove);
    hear(MessageType::GC_ITEM_COMBINE_LIST, &ItemController::gc_item_combine_list, itemLayout, itemLayout);
    hear(MessageType::GC_KING_ITEM_LOST, &ItemController::gc_king_item_lost);
    hear(MessageType::GC_KING_ITEM_GAIN, &ItemController::gc_king_item_gain);
    hear(MessageType::GC_KING_RMB, &ItemController::gc_king_rmb);
}
