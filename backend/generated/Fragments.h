#pragma once

// Selections that several documents share. Each brings the text of those it uses along.

#define GAME_SESSION_TILE_INFO                                                                               \
    " fragment GameSessionTileInfo on GameSession { objectId localId createdBy { __typename objectId ... "   \
    "on User { id } } gameId startAt endAt score battleLeftScore battleRightScore hasVideo levelPath "       \
    "duration endCause fruits stars }"

#define ADMIN_UI_SESSION_TABLE_ROW                                                                           \
    " fragment AdminUISessionTableRow on GameSession { objectId localId createdBy { __typename objectId "    \
    "... on User { id } } gameId startAt endAt score battleLeftScore battleRightScore hasVideo duration }"
