/*
 * Numbers the members of three families of profile records: a single profile, a player with
 * friends' profiles, and a list of invitable friends. Each family has its own nested Picture and
 * Picture::Data types, so a change to one leaves the others as they were.
 */
#include "records/models/FriendsProfiles.h"

#include "records/RecordType.h"

// Width and height are listed without Required(), unlike the first two members, and the other two
// Data records don't list them.
RECORD(ProtoModels::FBPlayerProfile::Picture::Data, FIELD(1, is_silhouette).Required(),
       FIELD(2, url).Required(), FIELD(3, width), FIELD(4, height));
RECORD(ProtoModels::FBPlayerProfile::Picture, FIELD(1, data));
RECORD(ProtoModels::FBPlayerProfile, FIELD(1, id).Required(), FIELD(2, name).Required(), FIELD(3, picture));
RECORD(ProtoModels::FriendsProfiles::FriendProfileData::Picture::Data, FIELD(1, is_silhouette).Required(),
       FIELD(2, url).Required());
RECORD(ProtoModels::FriendsProfiles::FriendProfileData::Picture, FIELD(1, data));
RECORD(ProtoModels::FriendsProfiles::FriendProfileData, FIELD(1, id).Required(), FIELD(2, name).Required(),
       FIELD(3, picture), FIELD(4, files));
RECORD(ProtoModels::FriendsProfiles, FIELD(1, myId).Required(), FIELD(2, myName).Required(),
       FIELD(3, myPicture), FIELD(4, profiles));
RECORD(ProtoModels::InvitableFriends::InvitableFriend::Picture::Data, FIELD(1, is_silhouette).Required(),
       FIELD(2, url).Required());
RECORD(ProtoModels::InvitableFriends::InvitableFriend::Picture, FIELD(1, data));
RECORD(ProtoModels::InvitableFriends::InvitableFriend, FIELD(1, id).Required(), FIELD(2, name).Required(),
       FIELD(3, picture));
RECORD(ProtoModels::InvitableFriends, FIELD(1, data));
