using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A life bar as a mesh. The foreground sprite is cut off at the current value, and a background sprite fills the rest.</summary>
public sealed class NHUDBloodBar : NHUDElement
{
    [field: Serialized] public UIAtlas? atlas { get; set => SetProperty(ref field, value); }

    /// <summary>Name of the foreground sprite. It covers the whole bar when it is full.</summary>
    [field: Serialized] public string foregroundSpriteName { get; set => SetProperty(ref field, value ?? ""); } = "";

    [field: Serialized] public string backgroundSpriteName { get; set => SetProperty(ref field, value ?? ""); } = "";

    /// <summary>Current value, from 0 to 1.</summary>
    [field: Serialized] public float fillAmount { get; set => SetProperty(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public Texture? mainTexture => atlas.OrNull()?.spriteMaterial.MainTexture;

    public static NHUDBloodBar AddChild(Transform? parent) => Add<NHUDBloodBar>(parent, "NHUDBloodBar");

    /// <summary>Looks up the sprites again.</summary>
    public void Invaliad() => MarkChanged();

    private protected override Texture? UpdateMesh(Mesh mesh)
    {
        if (atlas.OrNull()?.GetSprite(foregroundSpriteName) is not { } full)
            return null;
        var left = -(full.width >> 1);
        var bottom = -(full.height >> 1);
        var filled = (int)(full.width * fillAmount);
        if (atlas!.GetSprite(backgroundSpriteName) is { } rest)
            Add(new Vector4(left + filled, bottom, left + full.width, bottom + full.height), atlas.ToTexture(rest));
        var picture = atlas.ToTexture(full);
        Add(new Vector4(left, bottom, left + filled, bottom + full.height),
            picture with { Z = float.Lerp(picture.X, picture.Z, (float)filled / full.width) });
        return mainTexture;

        void Add(Vector4 area, Vector4 part) =>
            Quads.Add(mesh.Positions, mesh.Uv, mesh.Colors, area, Inset(part, mainTexture), color.ToRgba32());
    }

    private protected override Material? GetMaterial(Texture picture) => mPanel.OrNull()?.GetSpriteMaterial(atlas);
}
