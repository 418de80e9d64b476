namespace Dawnmere.Game;

/// <summary>Stays where the camera looks: leaves, dust and birds need to fly only there.</summary>
public sealed class FollowsCamera : Behaviour
{
    public float Distance = 20;

    protected override void OnLateUpdate()
    {
        if (Global.MainCamera.OrNull()?.Transform is { } eye)
            Transform.Position = eye.Position + eye.Forward * Distance;
    }
}
