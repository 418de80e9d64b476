using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Plays the tiles of a texture as an animation, starting at the top left. The quad takes the aspect ratio of a tile.</summary>
public class FrameAnimation : Behaviour
{
    public int rowCount = 1, colCount = 1;
    public float fps = 25;
    public float manualScale = 1, manualScaleX = 1, manualScaleY = 1, manualScaleZ = 1;

    /// <summary>If false, the last tile stays visible.</summary>
    public bool isLoop = true;

    /// <summary>Whether the quad lies on the ground instead of standing upright.</summary>
    public bool Is_XZ_Plane = true;

    private Renderer? _renderer;

    /// <summary>Seconds played so far. An animation that was hidden continues from here.</summary>
    private protected double PlayedTime { get; set; }

    public IEnumerator Play()
    {
        var start = GameTime.Time - PlayedTime;
        var count = rowCount * colCount;
        while (_renderer.Exists() && count > 0)
        {
            PlayedTime = GameTime.Time - start;
            var tile = (int)(PlayedTime * fps);
            Show(isLoop ? tile % count : Math.Min(tile, count - 1));
            if (!isLoop && tile >= count - 1)
                yield break;
            yield return null;
        }
    }

    protected override void OnCreated()
    {
        if (GetComponent<Renderer>() is not { SharedMaterial.MainTexture: { } picture } renderer)
            return;
        _renderer = renderer;
        var wide = (float)picture.Width / colCount / (picture.Height / (float)rowCount);
        var size = Transform.LocalScale * new Vector3(manualScaleX, manualScaleY, manualScaleZ);
        Transform.LocalScale = Is_XZ_Plane
            ? size with { X = size.X * manualScale, Z = size.Z * manualScale / wide }
            : size with { X = size.X * manualScale, Y = size.Y * manualScale / wide };
    }

    protected override void OnEnabled() => StartTask(Play());

    protected override void OnDisabled() => StopAllTasks();

    private void Show(int tile)
    {
        var size = new Vector2(1f / colCount, 1f / rowCount);
        (_renderer!.Properties ??= new PropertyBlock()).SetVector("_MainTex_ST",
            new Vector4(size, tile % colCount * size.X, (rowCount - 1 - tile / colCount) * size.Y));
    }
}

/// <summary>A tile animation that restarts each time it is shown.</summary>
public sealed class FxFrameAnimation : FrameAnimation
{
    protected override void OnDisabled()
    {
        base.OnDisabled();
        PlayedTime = 0;
    }
}
