/*
 * Polls the position of the object tagged "Leader" each frame and reports only crossings of the
 * area's border to the lighting manager.
 */
namespace Dawnmere.Game;

/// <summary>Tells the map's lighting when the player enters or leaves an area.</summary>
public sealed class LightingTrigger : Behaviour
{
    [NotSerialized] public AreaLightSettings? data;
    [NotSerialized] public LightingManager? lightControl;

    private bool _isInside;

    protected override void OnUpdate()
    {
        // Without a leader the last state is kept, so no exit is reported until one is found
        // outside.
        if (data == null || !lightControl.Exists() || SceneObject.FindWithTag("Leader") is not { } leader
            || data.Contains(leader.Transform.Position) == _isInside)
            return;
        _isInside = !_isInside;
        if (_isInside)
            lightControl.EnterLightingArea(data);
        else
            lightControl.ExitLightingArea(data);
    }
}
