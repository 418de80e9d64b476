using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Teams;

/// <summary>The friends who go with the hero, below his plate. The options hide them.</summary>
public sealed class TeamFrames : Behaviour
{
    public Repeater Friends = null!;

    /// <summary>Whoever asks something stands below them.</summary>
    public MyUIAnchor Question = null!;

    private Vector2 _top;
    private double _nextLook;

    protected override void OnStarted() => _top = Question.offset;

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        TeamState.LookOut();
        var friends = Global.Data.SysSetting is { HideTeamMembersFace: true } ? [] : TeamState.Team?.TeamRoles?.FindAll(static member => member.RoleID != TeamState.Self) ?? [];
        var faces = Friends.Show<TeamMemberFrame>(friends.Count);
        for (var i = 0; i < faces.Count; i++) faces[i].Show(friends[i]);
        Question.offset = _top - new Vector2(0, friends.Count * Friends.Height);
    }
}
