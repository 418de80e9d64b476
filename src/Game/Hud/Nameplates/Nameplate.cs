using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What hangs over a head: words with signs beside them, pictures above, bars below. Each kind of being has a kind of its own, with
/// a template of that name.</summary>
public abstract class Nameplate : Behaviour
{
    /// <summary>In units, as everything here.</summary>
    private protected const float Gap = 2;
    private protected const float IconSize = 20;

    private const float TitleWidth = 96;
    private const float TitleHeight = 42;

    /// <summary>The least brightness of words.</summary>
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

    /// <summary>Titles may be hidden for a while and are still there.</summary>
    public bool ShowsTitleImages
    {
        get;
        set
        {
            field = value;
            foreach (var picture in _images) SetVisible(picture.Host, value && picture.RendererURL != null);
        }
    } = true;

    /// <summary>Something has come, gone or another size.</summary>
    private protected bool NeedsLayout { get; set; } = true;

    /// <summary>How visible words are, in steps: they fade where they have no room.</summary>
    private protected float TextOpacity { get; private set; } = 1;

    /// <summary>Lines of it may have colours of their own. The size is that of words in the world.</summary>
    public void SetName(string? name, Color color, int fontSize) => SetText(textName!, name, color, fontSize);

    /// <summary>The title is the picture of a thing that one can own.</summary>
    public void SetName(string? name, Color color, string? chengHao, int fontSize)
    {
        SetName(name, color, fontSize);
        SetChengHao(chengHao);
    }

    public void SetChengHao(string? chengHao) =>
        SetImage(spriteChengHao, string.IsNullOrEmpty(chengHao) ? null : Global.GetGoodsIconString(chengHao));

    /// <summary>An effect that stays over the head, by its row in the table of decorations; below 1 for none. The lift is in metres.</summary>
    internal void SetEffect(HeadEffects kind, int decoration, float lift = 0)
    {
        _effects[(int)kind].Height = lift;
        // What an essence does is played each time; titles stay.
        if (kind == HeadEffects.Essence) _effects[(int)kind].Show(0, null);
        _effects[(int)kind].Show(decoration, lookAtCamera!.Anchor);
    }

    /// <summary>Effects stand in the world, also while words have no room on the screen.</summary>
    internal void PlaceEffects()
    {
        foreach (var effect in _effects) effect.Follow(lookAtCamera!.baseHeight);
    }

    internal void SetImage(URLSpriteRender? place, string? path)
    {
        if (place == null)
            return;
        if (!_images.Contains(place)) _images.Add(place);
        if (path != null) place.URL = path;
        else if (place.RendererURL != null) place.ReleaseImage();
        SetVisible(place.Host, path != null && ShowsTitleImages);
    }

    /// <summary>Shows a small picture of the atlas of heads, or of another one; nothing for a name that it lacks.</summary>
    internal void SetIcon(BatchesSprite? place, string? name, float size = IconSize, UIAtlas? atlas = null)
    {
        if (place == null)
            return;
        if (!string.IsNullOrEmpty(name) && place.sprite?.Data.name != name)
        {
            place.sprite = atlas != null ? AtlasSprite.Find(atlas, name)
                : CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, name);
            if (place.sprite is { Data.width: > 0 and var width }) place.Transform.LocalScale = new Vector3(size / width);
        }
        SetVisible(place.Host, !string.IsNullOrEmpty(name) && place.sprite != null);
    }

    internal virtual void Reset()
    {
        Owner = null;
        ShowsTitleImages = true;
        foreach (var picture in _images) SetImage(picture, null);
        foreach (var effect in _effects) effect.Show(0, null);
        lookAtCamera!.Reset();
    }

    /// <summary>Puts everything into its place and measures it, if need be.</summary>
    internal void UpdateLayout()
    {
        var loaded = 0;
        foreach (var picture in _images)
            if (picture.Renderer?.sprite != null) loaded++;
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

    /// <summary>Once a frame, after it has found its place.</summary>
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

    /// <summary>Adds all lines, from the lowest one up.</summary>
    private protected abstract void AddParts();

    /// <summary>Measures what hangs below the name.</summary>
    private protected virtual void MeasureBars()
    {
    }

    /// <summary>A line of words with signs, counted outwards.</summary>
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

    /// <summary>A row of small pictures, each with so much room.</summary>
    private protected void AddRow(List<BatchesSprite> pieces, float pitch = IconSize + Gap)
    {
        var count = 0;
        foreach (var piece in pieces)
            if (piece.Host.ActiveSelf) count++;
        for (var i = 0; i < count; i++)
            pieces[i].Transform.LocalPosition = new Vector3(BatchesUtil.SnapToPixel((i - (count - 1) / 2f) * pitch),
                BatchesUtil.SnapToPixel(_height + IconSize / 2), 0);
        if (count > 0) AddSpace(count * pitch / 2, IconSize);
    }

    private protected void AddImage(URLSpriteRender? place)
    {
        if (place is not { Host.ActiveSelf: true, Renderer.sprite: { } picture })
            return;
        var scale = Math.Min(TitleWidth / picture.Width, TitleHeight / picture.Height);
        place.Transform.LocalScale = new Vector3(scale * SpriteRenderer.PixelsPerUnit);
        place.Transform.LocalPosition = new Vector3(0, _height + picture.Height * scale / 2, 0);
        AddSpace(picture.Width * scale / 2, picture.Height * scale);
    }

    /// <summary>Takes room above all that is there, and returns where it begins.</summary>
    private protected float AddSpace(float half, float height)
    {
        var from = _height;
        _halfWidth = Math.Max(_halfWidth, half);
        _height = _height + height + Gap;
        return from;
    }

    private protected void SetText(BatchesText to, string? text, Color color, int fontSize)
    {
        // On the screen less is enough.
        var size = fontSize * 2 / 3;
        NeedsLayout |= to.text != (text ?? "") || to.fontSize != size;
        (to.text, to.color, to.fontSize) = (text ?? "", EnsureBrightness(color).WithAlpha(TextOpacity), size);
    }

    /// <summary>Slots are copied as they are needed.</summary>
    private protected static BatchesSprite GetOrCopySlot(List<BatchesSprite> slots, int index)
    {
        if (index == slots.Count)
            slots.Add(UITools.AddChild(slots[0].Transform.Parent!.Host, slots[0].Host).GetComponent<BatchesSprite>()!);
        return slots[index];
    }

    private protected void SetVisible(SceneObject thing, bool on)
    {
        NeedsLayout |= thing.ActiveSelf != on;
        thing.SetActive(on);
    }

    /// <summary>Lines signs up on one side of the words and returns how far they reach.</summary>
    private static float PlaceIcons(float from, int side, float y, ReadOnlySpan<BatchesSprite?> signs)
    {
        foreach (var sign in signs)
            if (sign is { Host.ActiveSelf: true })
            {
                sign.Transform.LocalPosition = new Vector3(side * (from + Gap + IconSize / 2), y, 0);
                from += IconSize + Gap;
            }
        return from;
    }

    /// <summary>Dark colours are lost on grass and stone: they become lighter.</summary>
    private static Color EnsureBrightness(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B is < MinBrightness and var light
        ? new Color(Lighten(color.R, light), Lighten(color.G, light), Lighten(color.B, light), color.A) : color;

    private static float Lighten(float part, float light) => part + (1 - part) * (MinBrightness - light) / (1 - light);
}
