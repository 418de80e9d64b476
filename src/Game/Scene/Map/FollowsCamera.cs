namespace Dawnmere.Game;

/// <summary>Keeps an object in front of the camera. So leaves, dust and birds are needed only there.</summary>
public sealed class FollowsCamera : Behaviour
{
    public float Distance = 20;

    protected override void OnLateUpdate()
    {
        if (Global.MainCamera.OrNull()?.Transform is { } camera)
            Transform.Position = camera.Position + camera.Forward * Distance;
    }
}
