using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A sprite as a mesh, centred on its object.</summary>
public sealed class NHUDSprite : NHUDElement
{
    [field: Serialized] public UIAtlas? atlas { get; set => SetProperty(ref field, value); }

    /// <summary>Name of the sprite. Nothing is shown if the atlas does not contain it.</summary>
    [field: Serialized] public string spriteName { get; set => SetProperty(ref field, value ?? ""); } = "";

    [field: Serialized] public int width { get; set => SetProperty(ref field, value); }

    [field: Serialized] public int height { get; set => SetProperty(ref field, value); }

    public UISpriteData? spriteData => atlas.OrNull()?.GetSprite(spriteName);

    public Texture? mainTexture => atlas.OrNull()?.spriteMaterial.MainTexture;

    public static NHUDSprite AddChild(Transform? parent) => Add<NHUDSprite>(parent, "NHUDSprite");

    public void SetDimensions(int x, int y) => (width, height) = (x, y);

    /// <summary>Takes the size of the sprite, rounded to even numbers.</summary>
    public void MakePixelPerfect()
    {
        if (spriteData is { } sprite) SetDimensions(sprite.width + sprite.width % 2, sprite.height + sprite.height % 2);
    }

    private protected override Texture? UpdateMesh(Mesh mesh)
    {
        if (spriteData is not { } sprite)
            return null;
        // For odd sizes the larger half is on the left and at the bottom.
        Quads.Add(mesh.Positions, mesh.Uv, mesh.Colors, new Vector4(-width >> 1, -height >> 1, width >> 1, height >> 1),
            Inset(atlas!.ToTexture(sprite), mainTexture), color.ToRgba32());
        return mainTexture;
    }

    private protected override Material? GetMaterial(Texture picture) => mPanel.OrNull()?.GetSpriteMaterial(atlas);
}
