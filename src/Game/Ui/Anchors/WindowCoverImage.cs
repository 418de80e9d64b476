namespace Dawnmere.Game;

/// <summary>Scales the texture of its object to cover the whole window without distortion. What sticks out on two sides is cut
/// off.</summary>
public sealed class WindowCoverImage : Behaviour
{
    /// <summary>The image slowly zooms in and out: by how much, as a part of its size, and the length of a cycle in seconds.</summary>
    public float ZoomAmount, ZoomPeriod = 60;

    private UITexture? _texture;

    protected override void OnStarted()
    {
        _texture = GetComponent<UITexture>();
        Fit();
    }

    protected override void OnUpdate() => Fit();

    private void Fit()
    {
        if (_texture?.mainTexture is not { } texture || UIRoot.list is not [var root, ..])
            return;
        var scale = Math.Max(root.activeWidth / texture.Width, root.activeHeight / texture.Height);
        _texture.Resize((int)MathF.Ceiling(scale * texture.Width) + 2, (int)MathF.Ceiling(scale * texture.Height) + 2);
        var breath = 1 + ZoomAmount * (1 - MathF.Cos((float)(GameTime.Time / ZoomPeriod * Math.Tau))) / 2;
        Transform.LocalScale = new System.Numerics.Vector3(breath, breath, 1);
    }
}
