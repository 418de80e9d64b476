using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A place for one small picture: the first three stand to the left of the name, counted outwards, two to its right, one
/// before the guild, and the last one, a large one, above all.</summary>
public enum HeadSign { Team, Rank, Element, Buff, Master, Ally, Quest }

/// <summary>What hangs over any head: a name with signs, titles above it, and effects. Monsters and roles have more.</summary>
public class HUDNpcInfo : Behaviour
{
    /// <summary>In units, as everything here.</summary>
    private protected const float Gap = 2, SignSize = 20;

    private const int UsualSize = 16;
    private const float QuestSize = 36, TitleWidth = 96, TitleHeight = 42, FirstLine = 10;

    /// <summary>The least brightness of words.</summary>
    private const float Dark = 0.58f;

    public HUDLookAtCamera? lookAtCamera;
    public SceneObject? words;
    public BatchesText? textName;

    // Copied as they are needed
    public BatchesSprite? sign;
    public URLSpriteRender? spriteChengHao;

    private readonly BatchesSprite?[] _signs = new BatchesSprite?[Enum.GetValues<HeadSign>().Length];
    private readonly List<URLSpriteRender> _titles = [];
    private readonly HeadEffect[] _effects = [new(), new(), new()];
    private UITimer? _timer;
    private string _name = "";
    private int _titleCount, _titlesSeen;
    private float _shade = 1, _unit;

    public object? Owner { get; internal set; }

    /// <summary>The rows of the titles it shows, 0 for none.</summary>
    [NotBound] public int TitleID, HonourID;

    /// <summary>Something has come, gone or another size.</summary>
    private protected bool IsStale { get; set; } = true;

    /// <summary>How visible words are, in steps: they fade where they have no room.</summary>
    private protected float Shade { get; private set; } = 1;

    /// <summary>Lines of it may have colours of their own.</summary>
    public void SetName(string text, Color color, int fontSize = UsualSize)
    {
        _name = text;
        textName!.fontSize = fontSize;
        Write(textName, text, color);
    }

    /// <summary>Until then the name tells how many seconds are left, in the form given. A new time takes the place of the old one.</summary>
    public void CountDown(DateTime until, Func<string, long, string> form)
    {
        _timer?.Dispose();
        _timer = new UITimer { TimerType = UITimerType.Countdown, TargetTime = until };
        _timer.OnTimerTextChange = (_, left) => Write(textName, form(_name, left.Value), textName!.color);
        _timer.TimerOver = (_, _) => Write(textName, _name, textName!.color);
        _timer.Play();
    }

    /// <summary>Nothing for no sign.</summary>
    public void SetSign(HeadSign place, string? sprite)
    {
        ref var shown = ref _signs[(int)place];
        if (string.IsNullOrEmpty(sprite) ? shown?.Host.ActiveSelf != true : shown?.Host.ActiveSelf == true && shown.sprite?.Data.name == sprite)
            return;
        IsStale = true;
        if (!string.IsNullOrEmpty(sprite) && sign != null) Show(shown ??= Copy(sign), sprite, place == HeadSign.Quest ? QuestSize : SignSize);
        shown?.Host.SetActive(!string.IsNullOrEmpty(sprite));
    }

    /// <summary>Titles that are pictures, the lowest first.</summary>
    public void SetTitles(params ReadOnlySpan<string> paths)
    {
        if (spriteChengHao == null)
            return;
        IsStale |= _titleCount != paths.Length;
        _titleCount = paths.Length;
        for (var i = 0; i < paths.Length || i < _titles.Count; i++)
        {
            if (i == _titles.Count) _titles.Add(Copy(spriteChengHao));
            _titles[i].Host.SetActive(i < paths.Length);
            if (i < paths.Length) _titles[i].URL = paths[i];
            else _titles[i].ReleaseImage();
        }
    }

    public void ShowTitles(bool areShown)
    {
        for (var i = 0; i < _titleCount; i++) _titles[i].Host.SetActive(areShown);
    }

    /// <summary>An effect that stays over the head, by its row in the table of decorations; below 1 for none.</summary>
    public void SetEffect(HeadEffects kind, int decoration) => _effects[(int)kind].Show(decoration, lookAtCamera!.Anchor, lookAtCamera.baseHeight);

    internal virtual void Forget()
    {
        for (var place = HeadSign.Team; place <= HeadSign.Quest; place++) SetSign(place, null);
        _timer?.Dispose();
        SetTitles();
        foreach (var effect in _effects) effect.Show(0, null, 0);
        (Owner, TitleID, HonourID) = (null, 0, 0);
        lookAtCamera!.Forget();
    }

    /// <summary>Puts everything into its place and measures it, if need be.</summary>
    internal void Arrange()
    {
        var loaded = 0;
        for (var i = 0; i < _titleCount; i++)
            if (_titles[i].Renderer?.sprite != null) loaded++;
        if (!IsStale && _titlesSeen == loaded && _unit == BatchesUtil.PixelsPerUnit)
            return;
        (IsStale, _titlesSeen, _unit) = (false, loaded, BatchesUtil.PixelsPerUnit);
        var (half, top) = (textName!.size.X / 2, textName.text.Length > 0 ? textName.size.Y + Gap : 0);
        half = Math.Max(Beside(half, -1, FirstLine, HeadSign.Team, HeadSign.Rank, HeadSign.Element), Beside(half, 1, FirstLine, HeadSign.Buff, HeadSign.Master));
        Stack(ref half, ref top);
        for (var i = 0; i < _titleCount; i++)
        {
            if (_titles[i].Renderer is not { sprite: { } picture })
                continue;
            var scale = Math.Min(TitleWidth / picture.Width, TitleHeight / picture.Height);
            var (width, height) = (picture.Width * scale, picture.Height * scale);
            _titles[i].Transform.LocalScale = new Vector3(scale * SpriteRenderer.PixelsPerUnit);
            _titles[i].Transform.LocalPosition = new Vector3(0, top + height / 2, 0);
            half = Math.Max(half, width / 2);
            top += height + Gap;
        }
        if (_signs[(int)HeadSign.Quest] is { Host.ActiveSelf: true } quest)
        {
            quest.Transform.LocalPosition = new Vector3(0, top + QuestSize / 2, 0);
            top += QuestSize;
        }
        (lookAtCamera!.Half, lookAtCamera.Top, lookAtCamera.Bottom) = (half, top, 0);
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
        Tint();
    }

    /// <summary>Gives everything that fades its colour.</summary>
    private protected virtual void Tint()
    {
        textName!.color = textName.color.WithAlpha(Shade);
        foreach (var shown in _signs)
            if (shown != null) shown.color = Color.White.WithAlpha(Shade);
    }

    /// <summary>Puts more lines between the name and the titles.</summary>
    private protected virtual void Stack(ref float half, ref float top)
    {
    }

    /// <summary>Measures what hangs below the name.</summary>
    private protected virtual void Underline()
    {
    }

    private protected static T Copy<T>(T template) where T : Component
    {
        var copy = UITools.AddChild(template.Transform.Parent!.Host, template.Host);
        copy.SetActive(true);
        return copy.GetComponent<T>()!;
    }

    private protected static void Show(BatchesSprite shown, string name, float size, UIAtlas? atlas = null)
    {
        shown.sprite = atlas != null ? AtlasSprite.Find(atlas, name) : CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, name);
        if (shown.sprite is { Data.width: > 0 and var width }) shown.Transform.LocalScale = new Vector3(size / width);
    }

    private protected void Write(BatchesText? to, string text, Color color)
    {
        if (to == null)
            return;
        IsStale |= to.text != text;
        (to.text, to.color) = (text, Legible(color).WithAlpha(Shade));
    }

    /// <summary>Lines signs up on one side of the words and returns how far they reach.</summary>
    private protected float Beside(float from, int side, float y, params ReadOnlySpan<HeadSign> places)
    {
        foreach (var place in places)
            if (_signs[(int)place] is { Host.ActiveSelf: true } shown)
            {
                shown.Transform.LocalPosition = new Vector3(side * (from + Gap + SignSize / 2), y, 0);
                from += SignSize + Gap;
            }
        return from;
    }

    /// <summary>Dark colours are lost on grass and stone: they become lighter.</summary>
    private static Color Legible(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B is < Dark and var light
        ? new Color(Lighter(color.R, light), Lighter(color.G, light), Lighter(color.B, light), color.A) : color;

    private static float Lighter(float part, float light) => part + (1 - part) * (Dark - light) / (1 - light);
}
