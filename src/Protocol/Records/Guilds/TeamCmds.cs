namespace Server.Data;

/// <summary>What players ask of the realm about their teams; the first two and the refusal it passes on to whom they are for.</summary>
public enum TeamCmds
{
    /// <summary>Asks somebody into one's own team.</summary>
    Invite = 1,

    /// <summary>Asks for a place in the team of somebody else.</summary>
    Join = 2,

    Accept = 3,
    Decline = 4,
    Leave = 5,

    /// <summary>Sends a member away.</summary>
    Remove = 6,

    /// <summary>Gives the lead to another member.</summary>
    MakeLeader = 7,

    CreateTeam = 8,

    /// <summary>To whoever has asked: the other one reads the question.</summary>
    InviteDelivered = 9,

    /// <summary>To whoever was asked: it is too late to answer.</summary>
    InviteClosed = 10,

    /// <summary>To whoever has asked: no answer came in time.</summary>
    InviteExpired = 11,

    /// <summary>Asks somebody, by his name, to go together: into one's own team, or for a place in his.</summary>
    InviteByName = 12,
}
