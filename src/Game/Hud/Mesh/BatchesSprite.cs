using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One picture of an atlas as a mesh: a sign, or a bar that is cut off where the value ends.</summary>
public sealed class BatchesSprite : BatchesMesh
{
    public enum DrawMode : byte { Simple = 1, Cutting }

    /// <summary>What it shows at first; without an atlas it is a picture of <see cref="CanvasAtlasManager.Sprite_HeadBoxAtlas"/>.</summary>
    public UIAtlas? atlas;
    public string spriteName = "";

    /// <summary>Its copies draw the mesh; <see cref="BatchesUtil.GetDefaultMaterial"/> when there is none.</summary>
    [field: Serialized] public Material? material { get; set => SetProperty(ref field, value); }

    /// <summary>Bars begin at their own place, other pictures have it in their middle.</summary>
    [field: Serialized] public DrawMode drawMode { get; set => SetProperty(ref field, value); } = DrawMode.Simple;

    /// <summary>None draws nothing.</summary>
    public AtlasSprite? sprite
    {
        get => field ??= spriteName.Length == 0 ? null : atlas != null ? AtlasSprite.Find(atlas, spriteName)
            : CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, spriteName);
        set
        {
            spriteName = "";
            SetProperty(ref field, value);
        }
    }

    [field: Serialized] public bool flipX { get; set => SetProperty(ref field, value); }

    [field: Serialized] public bool flipY { get; set => SetProperty(ref field, value); }

    public Transform batchesTransform => Transform;

    /// <summary>The part of a bar that is seen, across and up: the bar shrinks, and its picture is cut off instead of squeezed.</summary>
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

    private protected override Material? GetMaterial(Texture picture) =>
        BatchesUtil.GetStoredSharedMaterial(material ?? BatchesUtil.GetDefaultMaterial(), "_MainTex", picture);

    private protected override Texture? UpdateMesh(Mesh mesh)
    {
        if (sprite is not var (from, data))
            return null;
        var left = drawMode == DrawMode.Cutting ? 0 : -data.width / 2f;
        var bottom = -data.height / 2f;
        var flip = new Vector4(flipX ? -1 : 1, flipY ? -1 : 1, flipX ? -1 : 1, flipY ? -1 : 1);
        var picture = from.ToTexture(data);
        if (drawMode == DrawMode.Cutting)
        {
            picture.Z = float.Lerp(picture.X, picture.Z, Math.Min(1, cutScale.X));
            picture.W = float.Lerp(picture.Y, picture.W, Math.Min(1, cutScale.Y));
        }
        Quads.Add(mesh.Positions, mesh.Uv, mesh.Colors, flip * new Vector4(left, bottom, left + data.width, bottom + data.height), picture,
            color.ToRgba32());
        for (var i = 0; i < 4; i++) mesh.Uv2.Add(Vector2.UnitY);
        return from.texture;
    }
}
