using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Teams;

/// <summary>The friends who go with the hero, below his plate. The options hide them.</summary>
public sealed class TeamFrames : Behaviour
{
    public Repeater Members = null!;

    /// <summary>Whoever asks something stands below them.</summary>
    public MyUIAnchor InvitePromptAnchor = null!;

    private Vector2 _promptOffset;
    private double _nextUpdate;

    protected override void OnStarted() => _promptOffset = InvitePromptAnchor.offset;

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        TeamState.UpdateFollowing();
        var friends = Global.Data.SysSetting is { HideTeamMembersFace: true } ? [] : TeamState.Team?.TeamRoles?.FindAll(static member => member.RoleID != TeamState.OwnID) ?? [];
        var faces = Members.Show<TeamMemberFrame>(friends.Count);
        for (var i = 0; i < faces.Count; i++) faces[i].Show(friends[i]);
        InvitePromptAnchor.offset = _promptOffset - new Vector2(0, friends.Count * Members.Height);
    }
}
