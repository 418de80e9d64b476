using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Base class of nameplates: a name with icons beside it, images above and bars below. Templates have the names of the
/// subclasses.</summary>
public abstract class Nameplate : Behaviour
{
    /// <summary>In units, like all sizes here.</summary>
    private protected const float Gap = 2;
    private protected const float IconSize = 20;

    private const float TitleWidth = 96;
    private const float TitleHeight = 42;

    /// <summary>Minimum brightness of texts.</summary>
    private const float MinBrightness = 0.58f;

    public HUDLookAtCamera? lookAtCamera;
    public SceneObject? textRoot;
    public BatchesText? textName;
    public URLSpriteRender? spriteChengHao;

    private readonly List<URLSpriteRender> _images = [];
    private readonly List<BatchesMesh> _fadingMeshes = [];
    private readonly HeadEffect[] _effects = [new(), new(), new()];
    private int _loadedImages;
    private float _currentOpacity = 1;
    private float _pixelsPerUnit;
    private float _halfWidth;
    private float _height;

    public object? Owner { get; internal set; }

    /// <summary>Whether title images are visible. Hidden ones keep their image.</summary>
    public bool ShowsTitleImages
    {
        get;
        set
        {
            field = value;
            foreach (var image in _images) SetVisible(image.Host, value && image.RendererURL != null);
        }
    } = true;

    /// <summary>Whether the layout has to be updated, because a part was added, removed or resized.</summary>
    private protected bool NeedsLayout { get; set; } = true;

    /// <summary>Opacity of the texts, in steps. They fade out where there is no room for them.</summary>
    private protected float TextOpacity { get; private set; } = 1;

    /// <summary>Sets the name. Each line may contain colour tags.</summary>
    /// <param name="fontSize">For texts in the game world. On the screen the text is smaller.</param>
    public void SetName(string? name, Color color, int fontSize) => SetText(textName!, name, color, fontSize);

    /// <summary>Sets the name and the title.</summary>
    /// <param name="chengHao">Icon of the title item.</param>
    public void SetName(string? name, Color color, string? chengHao, int fontSize)
    {
        SetName(name, color, fontSize);
        SetChengHao(chengHao);
    }

    public void SetChengHao(string? chengHao) =>
        SetImage(spriteChengHao, string.IsNullOrEmpty(chengHao) ? null : Global.GetGoodsIconString(chengHao));

    /// <summary>Shows a lasting effect above the head.</summary>
    /// <param name="decoration">Row of the decoration table. Below 1 for none.</param>
    /// <param name="extraHeight">In metres.</param>
    internal void SetEffect(HeadEffects kind, int decoration, float extraHeight = 0)
    {
        _effects[(int)kind].Height = extraHeight;
        // Remove an essence effect first, so that it plays again. Titles keep running.
        if (kind == HeadEffects.Essence) _effects[(int)kind].Show(0, null);
        _effects[(int)kind].Show(decoration, lookAtCamera!.Anchor);
    }

    /// <summary>Moves the effects. They are part of the world, so they are visible even if the nameplate is folded.</summary>
    internal void PlaceEffects()
    {
        foreach (var effect in _effects) effect.Follow(lookAtCamera!.baseHeight);
    }

    internal void SetImage(URLSpriteRender? slot, string? path)
    {
        if (slot == null)
            return;
        if (!_images.Contains(slot)) _images.Add(slot);
        if (path != null) slot.URL = path;
        else if (slot.RendererURL != null) slot.ReleaseImage();
        SetVisible(slot.Host, path != null && ShowsTitleImages);
    }

    /// <summary>Shows an icon of the nameplate atlas, or of the given one. Hides the icon if the atlas does not contain the name.</summary>
    internal void SetIcon(BatchesSprite? slot, string? name, float size = IconSize, UIAtlas? atlas = null)
    {
        if (slot == null)
            return;
        if (!string.IsNullOrEmpty(name) && slot.sprite?.Data.name != name)
        {
            slot.sprite = atlas != null ? AtlasSprite.Find(atlas, name)
                : CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, name);
            if (slot.sprite is { Data.width: > 0 and var width }) slot.Transform.LocalScale = new Vector3(size / width);
        }
        SetVisible(slot.Host, !string.IsNullOrEmpty(name) && slot.sprite != null);
    }

    internal virtual void Reset()
    {
        Owner = null;
        ShowsTitleImages = true;
        foreach (var image in _images) SetImage(image, null);
        foreach (var effect in _effects) effect.Show(0, null);
        lookAtCamera!.Reset();
    }

    /// <summary>Updates the layout if a part has changed, and measures the nameplate.</summary>
    internal void UpdateLayout()
    {
        var loaded = 0;
        foreach (var image in _images)
            if (image.Renderer?.sprite != null) loaded++;
        if (!NeedsLayout && _loadedImages == loaded && _pixelsPerUnit == BatchesUtil.PixelsPerUnit)
            return;
        (NeedsLayout, _loadedImages, _pixelsPerUnit) = (false, loaded, BatchesUtil.PixelsPerUnit);
        _halfWidth = 0;
        _height = 0;
        AddParts();
        lookAtCamera!.HalfWidth = _halfWidth;
        lookAtCamera.Top = _height;
        lookAtCamera.Bottom = 0;
        MeasureBars();
    }

    /// <summary>Called once per frame after the position was chosen. Fades the texts in or out.</summary>
    internal virtual void Animate()
    {
        _currentOpacity = HUDLookAtCamera.Approach(_currentOpacity, lookAtCamera!.IsFolded ? 0 : 1, 0.02f);
        var step = MathF.Round(_currentOpacity * 16) / 16;
        if (step == TextOpacity)
            return;
        TextOpacity = step;
        textRoot!.SetActive(step > 0);
        _fadingMeshes.Clear();
        textRoot.GetComponentsInChildren(_fadingMeshes, includeInactive: true);
        foreach (var mesh in _fadingMeshes) mesh.color = mesh.color.WithAlpha(step);
    }

    /// <summary>Adds all lines, starting with the lowest.</summary>
    private protected abstract void AddParts();

    /// <summary>Measures the parts below the name.</summary>
    private protected virtual void MeasureBars()
    {
    }

    /// <summary>Adds a line of text with icons on both sides. Icons are listed from the text outwards.</summary>
    private protected void AddLine(BatchesText text, ReadOnlySpan<BatchesSprite?> left, ReadOnlySpan<BatchesSprite?> right)
    {
        var half = text.size.X / 2;
        var middle = _height + text.fontSize * 0.62f;
        text.Transform.LocalPosition = new Vector3(0, BatchesUtil.SnapToPixel(_height), 0);
        var reach = Math.Max(PlaceIcons(half, -1, middle, left), PlaceIcons(half, 1, middle, right));
        if (text.text.Length > 0) _height += text.size.Y + Gap;
        else if (reach > 0) _height += IconSize + Gap;
        _halfWidth = Math.Max(_halfWidth, reach);
    }

    /// <summary>Adds a centred row of icons.</summary>
    /// <param name="pitch">Distance between two icons.</param>
    private protected void AddRow(List<BatchesSprite> icons, float pitch = IconSize + Gap)
    {
        var count = 0;
        foreach (var icon in icons)
            if (icon.Host.ActiveSelf) count++;
        for (var i = 0; i < count; i++)
            icons[i].Transform.LocalPosition = new Vector3(BatchesUtil.SnapToPixel((i - (count - 1) / 2f) * pitch),
                BatchesUtil.SnapToPixel(_height + IconSize / 2), 0);
        if (count > 0) AddSpace(count * pitch / 2, IconSize);
    }

    private protected void AddImage(URLSpriteRender? slot)
    {
        if (slot is not { Host.ActiveSelf: true, Renderer.sprite: { } texture })
            return;
        var scale = Math.Min(TitleWidth / texture.Width, TitleHeight / texture.Height);
        slot.Transform.LocalScale = new Vector3(scale * SpriteRenderer.PixelsPerUnit);
        slot.Transform.LocalPosition = new Vector3(0, _height + texture.Height * scale / 2, 0);
        AddSpace(texture.Width * scale / 2, texture.Height * scale);
    }

    /// <summary>Reserves space above all other parts and returns its lower edge.</summary>
    private protected float AddSpace(float half, float height)
    {
        var from = _height;
        _halfWidth = Math.Max(_halfWidth, half);
        _height = _height + height + Gap;
        return from;
    }

    private protected void SetText(BatchesText to, string? text, Color color, int fontSize)
    {
        // Texts on the screen need only two thirds of the size for texts in the world.
        var size = fontSize * 2 / 3;
        NeedsLayout |= to.text != (text ?? "") || to.fontSize != size;
        (to.text, to.color, to.fontSize) = (text ?? "", EnsureBrightness(color).WithAlpha(TextOpacity), size);
    }

    /// <summary>Returns the icon at this index. If there is none, copies the first one.</summary>
    private protected static BatchesSprite GetOrCopySlot(List<BatchesSprite> slots, int index)
    {
        if (index == slots.Count)
            slots.Add(UITools.AddChild(slots[0].Transform.Parent!.Host, slots[0].Host).GetComponent<BatchesSprite>()!);
        return slots[index];
    }

    private protected void SetVisible(SceneObject sceneObject, bool on)
    {
        NeedsLayout |= sceneObject.ActiveSelf != on;
        sceneObject.SetActive(on);
    }

    /// <summary>Places icons on one side of the text and returns the distance of the last edge from the centre.</summary>
    private static float PlaceIcons(float from, int side, float y, ReadOnlySpan<BatchesSprite?> icons)
    {
        foreach (var icon in icons)
            if (icon is { Host.ActiveSelf: true })
            {
                icon.Transform.LocalPosition = new Vector3(side * (from + Gap + IconSize / 2), y, 0);
                from += IconSize + Gap;
            }
        return from;
    }

    /// <summary>Lightens dark colours, which could not be read on grass and stone.</summary>
    private static Color EnsureBrightness(Color color)
    {
        var brightness = 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;
        return brightness < MinBrightness ? new Color(Lighten(color.R), Lighten(color.G), Lighten(color.B), color.A) : color;

        float Lighten(float channel) => channel + (1 - channel) * (MinBrightness - brightness) / (1 - brightness);
    }
}
