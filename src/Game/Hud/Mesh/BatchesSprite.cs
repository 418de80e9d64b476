using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A sprite as a mesh: an icon, or a bar that is cut off at its value.</summary>
public sealed class BatchesSprite : BatchesMesh
{
    public enum DrawMode : byte { Simple = 1, Cutting }

    /// <summary>The initial sprite. Without an atlas it comes from <see cref="CanvasAtlasManager.Sprite_HeadBoxAtlas"/>.</summary>
    public UIAtlas? atlas;
    public string spriteName = "";

    /// <summary>The mesh is drawn with a copy of this material. Null uses <see cref="BatchesUtil.GetDefaultMaterial"/>.</summary>
    [field: Serialized] public Material? material { get; set => SetProperty(ref field, value); }

    /// <summary>The pivot is at the left end for bars, and at the centre for other sprites.</summary>
    [field: Serialized] public DrawMode drawMode { get; set => SetProperty(ref field, value); } = DrawMode.Simple;

    /// <summary>Null draws nothing.</summary>
    public AtlasSprite? sprite
    {
        get => field ??= FindInitialSprite();
        set
        {
            spriteName = "";
            SetProperty(ref field, value);
        }
    }

    private AtlasSprite? FindInitialSprite()
    {
        if (spriteName.Length == 0)
            return null;
        return atlas != null
            ? AtlasSprite.Find(atlas, spriteName)
            : CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, spriteName);
    }

    [field: Serialized] public bool flipX { get; set => SetProperty(ref field, value); }

    [field: Serialized] public bool flipY { get; set => SetProperty(ref field, value); }

    public Transform batchesTransform => Transform;

    /// <summary>The visible part of a bar in x and y. The bar is cut off instead of squeezed.</summary>
    public Vector3 cutScale
    {
        get => Transform.LocalScale;
        set
        {
            if (drawMode != DrawMode.Cutting || Transform.LocalScale == value)
                return;
            Transform.LocalScale = value;
            MarkChanged();
        }
    }

    private protected override Material? GetMaterial(Texture texture) =>
        BatchesUtil.GetStoredSharedMaterial(material ?? BatchesUtil.GetDefaultMaterial(), "_MainTex", texture);

    private protected override Texture? UpdateMesh(Mesh mesh)
    {
        if (sprite is not var (from, data))
            return null;
        var left = drawMode == DrawMode.Cutting ? 0 : -data.width / 2f;
        var bottom = -data.height / 2f;
        var flip = new Vector4(flipX ? -1 : 1, flipY ? -1 : 1, flipX ? -1 : 1, flipY ? -1 : 1);
        var uvs = from.ToTexture(data);
        if (drawMode == DrawMode.Cutting)
        {
            uvs.Z = float.Lerp(uvs.X, uvs.Z, Math.Min(1, cutScale.X));
            uvs.W = float.Lerp(uvs.Y, uvs.W, Math.Min(1, cutScale.Y));
        }
        Quads.Add(mesh.Positions, mesh.Uv, mesh.Colors, flip * new Vector4(left, bottom, left + data.width, bottom + data.height), uvs,
            color.ToRgba32());
        for (var i = 0; i < 4; i++) mesh.Uv2.Add(Vector2.UnitY);
        return from.texture;
    }
}
