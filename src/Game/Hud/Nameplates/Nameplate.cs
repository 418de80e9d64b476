using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What hangs over a head: words with signs beside them, pictures above, bars below. Each kind of being has a kind of its own, with
/// a template of that name.</summary>
public abstract class Nameplate : Behaviour
{
    /// <summary>In units, as everything here.</summary>
    private protected const float Gap = 2, SignSize = 20;

    private const float TitleWidth = 96, TitleHeight = 42;

    /// <summary>The least brightness of words.</summary>
    private const float Dark = 0.58f;

    public HUDLookAtCamera? lookAtCamera;
    public SceneObject? words;
    public BatchesText? textName;
    public URLSpriteRender? spriteChengHao;

    private readonly List<URLSpriteRender> _pictures = [];
    private readonly List<BatchesMesh> _faded = [];
    private readonly HeadEffect[] _effects = [new(), new(), new()];
    private int _loaded;
    private float _shade = 1, _unit, _half, _top;

    public object? Owner { get; internal set; }

    /// <summary>Titles may be hidden for a while and are still there.</summary>
    public bool ShowsTitles
    {
        get;
        set
        {
            field = value;
            foreach (var picture in _pictures) Switch(picture.Host, value && picture.RendererURL != null);
        }
    } = true;

    /// <summary>Something has come, gone or another size.</summary>
    private protected bool IsStale { get; set; } = true;

    /// <summary>How visible words are, in steps: they fade where they have no room.</summary>
    private protected float Shade { get; private set; } = 1;

    /// <summary>Lines of it may have colours of their own. The size is that of words in the world.</summary>
    public void SetName(string? name, Color color, int fontSize) => Write(textName!, name, color, fontSize);

    /// <summary>The title is the picture of a thing that one can own.</summary>
    public void SetName(string? name, Color color, string? chengHao, int fontSize)
    {
        SetName(name, color, fontSize);
        SetChengHao(chengHao);
    }

    public void SetChengHao(string? chengHao) => SetPicture(spriteChengHao, string.IsNullOrEmpty(chengHao) ? null : Global.GetGoodsIconString(chengHao));

    /// <summary>An effect that stays over the head, by its row in the table of decorations; below 1 for none. The lift is in metres.</summary>
    internal void SetEffect(HeadEffects kind, int decoration, float lift = 0)
    {
        _effects[(int)kind].Lift = lift;
        // What an essence does is played each time; titles stay.
        if (kind == HeadEffects.Essence) _effects[(int)kind].Show(0, null);
        _effects[(int)kind].Show(decoration, lookAtCamera!.Anchor);
    }

    /// <summary>Effects stand in the world, also while words have no room on the screen.</summary>
    internal void PlaceEffects()
    {
        foreach (var effect in _effects) effect.Follow(lookAtCamera!.baseHeight);
    }

    internal void SetPicture(URLSpriteRender? place, string? path)
    {
        if (place == null)
            return;
        if (!_pictures.Contains(place)) _pictures.Add(place);
        if (path != null) place.URL = path;
        else if (place.RendererURL != null) place.ReleaseImage();
        Switch(place.Host, path != null && ShowsTitles);
    }

    /// <summary>Shows a small picture of the atlas of heads, or of another one; nothing for a name that it lacks.</summary>
    internal void SetSign(BatchesSprite? place, string? name, float size = SignSize, UIAtlas? atlas = null)
    {
        if (place == null)
            return;
        if (!string.IsNullOrEmpty(name) && place.sprite?.Data.name != name)
        {
            place.sprite = atlas != null ? AtlasSprite.Find(atlas, name) : CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, name);
            if (place.sprite is { Data.width: > 0 and var width }) place.Transform.LocalScale = new Vector3(size / width);
        }
        Switch(place.Host, !string.IsNullOrEmpty(name) && place.sprite != null);
    }

    internal virtual void Forget()
    {
        Owner = null;
        ShowsTitles = true;
        foreach (var picture in _pictures) SetPicture(picture, null);
        foreach (var effect in _effects) effect.Show(0, null);
        lookAtCamera!.Forget();
    }

    /// <summary>Puts everything into its place and measures it, if need be.</summary>
    internal void Arrange()
    {
        var loaded = 0;
        foreach (var picture in _pictures)
            if (picture.Renderer?.sprite != null) loaded++;
        if (!IsStale && _loaded == loaded && _unit == BatchesUtil.PixelsPerUnit)
            return;
        (IsStale, _loaded, _unit) = (false, loaded, BatchesUtil.PixelsPerUnit);
        _half = 0;
        _top = 0;
        Stack();
        lookAtCamera!.Half = _half;
        lookAtCamera.Top = _top;
        lookAtCamera.Bottom = 0;
        Underline();
    }

    /// <summary>Once a frame, after it has found its place.</summary>
    internal virtual void Live()
    {
        _shade = HUDLookAtCamera.Towards(_shade, lookAtCamera!.IsFolded ? 0 : 1, 0.02f);
        var step = MathF.Round(_shade * 16) / 16;
        if (step == Shade)
            return;
        Shade = step;
        words!.SetActive(step > 0);
        _faded.Clear();
        words.GetComponentsInChildren(_faded, includeInactive: true);
        foreach (var mesh in _faded) mesh.color = mesh.color.WithAlpha(step);
    }

    /// <summary>Adds all lines, from the lowest one up.</summary>
    private protected abstract void Stack();

    /// <summary>Measures what hangs below the name.</summary>
    private protected virtual void Underline()
    {
    }

    /// <summary>A line of words with signs, counted outwards.</summary>
    private protected void AddLine(BatchesText text, ReadOnlySpan<BatchesSprite?> left, ReadOnlySpan<BatchesSprite?> right)
    {
        var half = text.size.X / 2;
        var middle = _top + text.fontSize * 0.62f;
        text.Transform.LocalPosition = new Vector3(0, BatchesUtil.Whole(_top), 0);
        var reach = Math.Max(Beside(half, -1, middle, left), Beside(half, 1, middle, right));
        if (text.text.Length > 0) _top += text.size.Y + Gap;
        else if (reach > 0) _top += SignSize + Gap;
        _half = Math.Max(_half, reach);
    }

    /// <summary>A row of small pictures, each with so much room.</summary>
    private protected void AddRow(List<BatchesSprite> pieces, float pitch = SignSize + Gap)
    {
        var count = 0;
        foreach (var piece in pieces)
            if (piece.Host.ActiveSelf) count++;
        for (var i = 0; i < count; i++)
            pieces[i].Transform.LocalPosition = new Vector3(BatchesUtil.Whole((i - (count - 1) / 2f) * pitch), BatchesUtil.Whole(_top + SignSize / 2), 0);
        if (count > 0) AddRoom(count * pitch / 2, SignSize);
    }

    private protected void AddPicture(URLSpriteRender? place)
    {
        if (place is not { Host.ActiveSelf: true, Renderer.sprite: { } picture })
            return;
        var scale = Math.Min(TitleWidth / picture.Width, TitleHeight / picture.Height);
        place.Transform.LocalScale = new Vector3(scale * SpriteRenderer.PixelsPerUnit);
        place.Transform.LocalPosition = new Vector3(0, _top + picture.Height * scale / 2, 0);
        AddRoom(picture.Width * scale / 2, picture.Height * scale);
    }

    /// <summary>Takes room above all that is there, and returns where it begins.</summary>
    private protected float AddRoom(float half, float height)
    {
        var from = _top;
        _half = Math.Max(_half, half);
        _top = _top + height + Gap;
        return from;
    }

    private protected void Write(BatchesText to, string? text, Color color, int fontSize)
    {
        // On the screen less is enough.
        var size = fontSize * 2 / 3;
        IsStale |= to.text != (text ?? "") || to.fontSize != size;
        (to.text, to.color, to.fontSize) = (text ?? "", Legible(color).WithAlpha(Shade), size);
    }

    /// <summary>Slots are copied as they are needed.</summary>
    private protected static BatchesSprite Slot(List<BatchesSprite> slots, int index)
    {
        if (index == slots.Count) slots.Add(UITools.AddChild(slots[0].Transform.Parent!.Host, slots[0].Host).GetComponent<BatchesSprite>()!);
        return slots[index];
    }

    private protected void Switch(SceneObject thing, bool on)
    {
        IsStale |= thing.ActiveSelf != on;
        thing.SetActive(on);
    }

    /// <summary>Lines signs up on one side of the words and returns how far they reach.</summary>
    private static float Beside(float from, int side, float y, ReadOnlySpan<BatchesSprite?> signs)
    {
        foreach (var sign in signs)
            if (sign is { Host.ActiveSelf: true })
            {
                sign.Transform.LocalPosition = new Vector3(side * (from + Gap + SignSize / 2), y, 0);
                from += SignSize + Gap;
            }
        return from;
    }

    /// <summary>Dark colours are lost on grass and stone: they become lighter.</summary>
    private static Color Legible(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B is < Dark and var light
        ? new Color(Lighter(color.R, light), Lighter(color.G, light), Lighter(color.B, light), color.A) : color;

    private static float Lighter(float part, float light) => part + (1 - part) * (Dark - light) / (1 - light);
}
