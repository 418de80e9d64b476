/*
 * Draws one line of text for an NHUDPanel. Property changes go through SetProperty, UpdateMesh has
 * NHUDTextMesh rebuild the mesh, and GetMaterial takes the material from the panel. Once a panel
 * is found, the label registers there, so that the panel can pass on rebuilds of the font texture;
 * it signs off when destroyed.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A single-line text as a mesh.</summary>
public sealed class NHUDLabel : NHUDElement
{
    public enum EffectStyle { Normal, Shadow, Outline4 }

    private const int LargestFont = 255;

    private readonly NHUDTextMesh _textMesh = new();
    /// <summary>
    /// Scale used for the last build. It starts at 0, so the first comparison with a non-zero scale
    /// finds a difference.
    /// </summary>
    private float _pixels;

    [field: Serialized] public string text { get; set => SetProperty(ref field, value ?? ""); } = "";

    [field: Serialized] public UIFont? dynamicFont { get; set => SetProperty(ref field, value); } = UIFont.Default;

    /// <summary>From 1 to 255. Other values are ignored.</summary>
    [field: Serialized]
    public int fontSize
    {
        get;
        set
        {
            if (value is > 0 and <= LargestFont) SetProperty(ref field, value);
        }
    } = 16;

    /// <summary>Anchor of the text. With a top anchor the text is above its position, with a bottom anchor below it.</summary>
    [field: Serialized] public UIPivot pivot { get; set => SetProperty(ref field, value); } = UIPivot.Center;

    [field: Serialized] public EffectStyle effectStyle { get; set => SetProperty(ref field, value); }

    [field: Serialized] public Vector2 effectDistance { get; set => SetProperty(ref field, value); } = Vector2.One;

    [field: Serialized] public Color effectColor { get; set => SetProperty(ref field, value); } = Color.Black;

    /// <summary>Whether a gradient replaces the colour.</summary>
    [field: Serialized] public bool applyGradient { get; set => SetProperty(ref field, value); }

    [field: Serialized] public Color gradientTop { get; set => SetProperty(ref field, value); } = Color.White;

    [field: Serialized]
    public Color gradientBottom { get; set => SetProperty(ref field, value); } = new(180 / 255f, 180 / 255f,
        180 / 255f);

    /// <summary>Width of the text; 0 while nothing is shown.</summary>
    public int width => IsActiveAndEnabled ? _textMesh.width : 0;

    /// <summary>
    /// One line is as high as its font size; an inactive or empty label gets 0 through width.
    /// </summary>
    public int height => width > 0 ? fontSize : 0;

    public static NHUDLabel AddChild(Transform? parent) => Add<NHUDLabel>(parent, "HUDLabel");

    public void OnFontTextureRebuilt() => MarkChanged();

    public void ShouldUpdateText() => MarkChanged();

    public override void ManualLateUpdate()
    {
        // The mesh is built for one scale, so a new scale makes it outdated although no property
        // changed. The mark is set before the base call, as that runs the update.
        if (_pixels != BatchesUtil.PixelsPerUnit) MarkChanged();
        base.ManualLateUpdate();
    }

    private protected override void OnPanelFound(NHUDPanel panel) => panel.AddLabel(this);

    private protected override Texture? UpdateMesh(Mesh mesh)
    {
        _pixels = BatchesUtil.PixelsPerUnit;
        return _textMesh.GenTextMesh(this, mesh, _pixels);
    }

    /// <summary>
    /// The panel keeps one material per pair of font and letter texture. Without a panel or font
    /// the result is null.
    /// </summary>
    private protected override Material? GetMaterial(Texture picture) => mPanel.OrNull()?.GetFontMaterial(dynamicFont, picture);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Keeps the panel from calling a destroyed label at the next font rebuild. The panel may
        // already be gone, hence OrNull.
        mPanel.OrNull()?.RemoveLabel(this);
    }
}
