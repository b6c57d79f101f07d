/*
 * Supplies the record tables for three families of profiles: the player's own, the friends' and
 * those of people who can be invited. Each family has its own Picture and Data, with tables of
 * their own, so a change to one does not reach the others.
 */
#include "records/models/server/FriendsProfiles.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// Only this Data has a width and a height. They are not marked required, so a picture without them
// reads as 0 by 0.
RECORD(FBPlayerProfile::Picture::Data, FIELD(1, is_silhouette).Required(), FIELD(2, url).Required(),
       FIELD(3, width), FIELD(4, height));
RECORD(FBPlayerProfile::Picture, FIELD(1, data));
RECORD(FBPlayerProfile, FIELD(1, id).Required(), FIELD(2, name).Required(), FIELD(3, picture));
RECORD(FriendsProfiles::FriendProfileData::Picture::Data, FIELD(1, is_silhouette).Required(),
       FIELD(2, url).Required());
RECORD(FriendsProfiles::FriendProfileData::Picture, FIELD(1, data));
RECORD(FriendsProfiles::FriendProfileData, FIELD(1, id).Required(), FIELD(2, name).Required(),
       FIELD(3, picture), FIELD(4, files));
RECORD(FriendsProfiles, FIELD(1, myId).Required(), FIELD(2, myName).Required(), FIELD(3, myPicture),
       FIELD(4, profiles));
RECORD(InvitableFriends::InvitableFriend::Picture::Data, FIELD(1, is_silhouette).Required(),
       FIELD(2, url).Required());
RECORD(InvitableFriends::InvitableFriend::Picture, FIELD(1, data));
RECORD(InvitableFriends::InvitableFriend, FIELD(1, id).Required(), FIELD(2, name).Required(),
       FIELD(3, picture));
RECORD(InvitableFriends, FIELD(1, data));
