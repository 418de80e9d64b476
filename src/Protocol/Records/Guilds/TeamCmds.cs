namespace Server.Data;

/// <summary>Requests and notifications about teams. The server forwards <see cref="Invite"/>, <see cref="Join"/> and <see cref="Decline"/>
/// to the other player, and <see cref="Remove"/> to all members.</summary>
public enum TeamCmds
{
    /// <summary>Invites a player to the sender's team.</summary>
    Invite = 1,

    /// <summary>Asks to join another player's team.</summary>
    Join = 2,

    Accept = 3,
    Decline = 4,
    Leave = 5,

    /// <summary>Removes a member from the team.</summary>
    Remove = 6,

    /// <summary>Makes another member the leader.</summary>
    MakeLeader = 7,

    CreateTeam = 8,

    /// <summary>Tells the sender that his invite or request was delivered.</summary>
    InviteDelivered = 9,

    /// <summary>Tells the invited player that he can no longer answer.</summary>
    InviteClosed = 10,

    /// <summary>Tells the sender that the other player did not answer in time, or can no longer accept.</summary>
    InviteExpired = 11,

    /// <summary>Invites a player by name, or asks to join his team. The server chooses which.</summary>
    InviteByName = 12,
}
