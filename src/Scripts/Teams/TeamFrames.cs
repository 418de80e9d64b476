using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Teams;

/// <summary>Unit frames of the team mates, below the player's own. The player can hide them in the options.</summary>
public sealed class TeamFrames : Behaviour
{
    public Repeater Members = null!;

    /// <summary>Anchor of the invite prompt, which moves down below the last frame.</summary>
    public MyUIAnchor InvitePromptAnchor = null!;

    private Vector2 _promptOffset;
    private double _nextUpdate;

    protected override void OnStarted() => _promptOffset = InvitePromptAnchor.offset;

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        TeamState.UpdateFollowing();
        var teammates = Global.Data.SysSetting is { HideTeamMembersFace: true }
            ? [] : TeamState.Team?.TeamRoles?.FindAll(static member => member.RoleID != TeamState.OwnID) ?? [];
        var frames = Members.Show<TeamMemberFrame>(teammates.Count);
        for (var i = 0; i < frames.Count; i++) frames[i].Show(teammates[i]);
        InvitePromptAnchor.offset = _promptOffset - new Vector2(0, teammates.Count * Members.Height);
    }
}
