using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A place for one small picture: the first three stand to the left of the name, counted outwards, two to its right, one
/// before the guild, and the last one, a large one, above all.</summary>
public enum HeadSign { Team, Rank, Element, Buff, Master, Ally, Quest }

/// <summary>One of the pictures in the row over the words, with a number or none.</summary>
public readonly record struct HeadPiece(string Sprite, string Number = "", bool IsState = false);

/// <summary>What hangs over one head: a name with signs and a guild, rows of pictures above, and below it the life that is left while
/// it matters.</summary>
public sealed partial class HeadPlate : Behaviour
{
    /// <summary>How fast the bar follows a blow.</summary>
    private const float Speed = 10;

    /// <summary>In units, as everything here.</summary>
    private const float SignSize = 20, Gap = 2, QuestSize = 36, BarHalf = 33, FirstLine = 10, NumberSize = 18;

    /// <summary>The least brightness of words.</summary>
    private const float Dark = 0.58f;

    public UIWidget? words;
    public UILabel? label, guild;
    public SceneObject? bar, guard;
    public UISprite? life, shield;

    // Copied as they are needed
    public UISprite? sign, state;
    public URLImage? picture;

    private readonly UISprite?[] _signs = new UISprite?[Enum.GetValues<HeadSign>().Length];
    private readonly List<UISprite> _row = [];
    private readonly List<URLImage> _pictures = [];
    private readonly HeadEffect[] _effects = [new(), new(), new()];
    private UITimer? _timer;
    private string _name = "";
    private float _left = 1, _shown = 1;
    private float _pitch;
    private int _rowCount, _pictureCount;
    private bool _isStale = true;

    /// <summary>Whom it hangs over, and how high.</summary>
    [NotBound] public Transform? Anchor;
    [NotBound] public float Height;

    /// <summary>Somebody has switched it off.</summary>
    [NotBound] public bool IsHidden;

    /// <summary>Where words would hide each other, those of more weight keep their place.</summary>
    [NotBound] public int Weight;

    public object? Owner { get; internal set; }

    /// <summary>The rows of the titles it shows, 0 for none.</summary>
    [NotBound] public int TitleID, HonourID;

    /// <summary>Lines of it may have colours of their own.</summary>
    public void SetName(string text, Color color)
    {
        _name = text;
        Write(label, text, color);
    }

    /// <summary>Until then the name tells how many seconds are left, in the form given. A new time takes the place of the old one.</summary>
    public void CountDown(DateTime until, Func<string, long, string> form)
    {
        _timer?.Dispose();
        _timer = new UITimer { TimerType = UITimerType.Countdown, TargetTime = until };
        _timer.OnTimerTextChange = (_, left) => Write(label, form(_name, left.Value), label!.color);
        _timer.TimerOver = (_, _) => Write(label, _name, label!.color);
        _timer.Play();
    }

    public void SetGuild(string text, Color color)
    {
        EngineUtils.SetActive(guild?.Host, text.Length > 0);
        Write(guild, text, color);
    }

    /// <summary>From 0 to 1; null for a plate without a bar.</summary>
    public void SetLife(double? part, string look = HeadBars.Life)
    {
        if (bar?.ActiveSelf != (part != null))
        {
            bar?.SetActive(part != null);
            _isStale = true;
        }
        if (part is not { } left)
            return;
        if (life != null) life.spriteName = look;
        // A bar that has just come begins where it belongs.
        if (_left < 0)
            _shown = (float)left;
        _left = (float)Math.Clamp(left, 0, 1);
    }

    /// <summary>A second, thinner bar.</summary>
    public void SetShield(double? part, string look = HeadBars.Shield)
    {
        if (guard?.ActiveSelf != (part != null))
        {
            guard?.SetActive(part != null);
            _isStale = true;
        }
        if (part is { } left && shield != null) (shield.spriteName, shield.fillAmount) = (look, (float)left);
    }

    /// <summary>Nothing for no sign.</summary>
    public void SetSign(HeadSign place, string? sprite)
    {
        var shown = _signs[(int)place];
        if (string.IsNullOrEmpty(sprite) ? shown?.Host.ActiveSelf != true : shown?.Host.ActiveSelf == true && shown.spriteName == sprite)
            return;
        _isStale = true;
        if (!string.IsNullOrEmpty(sprite) && sign != null) (shown ??= _signs[(int)place] = Copy(sign)).spriteName = sprite;
        shown?.Host.SetActive(!string.IsNullOrEmpty(sprite));
    }

    public void SetRow(params ReadOnlySpan<HeadPiece> pieces)
    {
        if (sign == null || state == null)
            return;
        var pitch = SignSize + (pieces is [{ Number.Length: > 0 }, ..] ? NumberSize : Gap);
        _isStale |= (_rowCount, _pitch) != (pieces.Length, pitch);
        (_rowCount, _pitch) = (pieces.Length, pitch);
        for (var i = 0; i < pieces.Length || i < _row.Count; i++)
        {
            if (i == _row.Count) _row.Add(Copy(sign));
            _row[i].Host.SetActive(i < pieces.Length);
            if (i >= pieces.Length)
                continue;
            (_row[i].atlas, _row[i].spriteName, _row[i].depth) = (pieces[i].IsState ? state.atlas : sign.atlas, pieces[i].Sprite, pieces[i].IsState ? state.depth : sign.depth);
            if (_row[i].Transform.GetChild(0).Host is not { } number)
                continue;
            number.SetActive(pieces[i].Number.Length > 0);
            number.GetComponent<UILabel>()!.text = pieces[i].Number;
        }
    }

    /// <summary>Titles that are pictures, the lowest first.</summary>
    public void SetPictures(params ReadOnlySpan<string> paths)
    {
        if (picture == null)
            return;
        _isStale |= _pictureCount != paths.Length;
        _pictureCount = paths.Length;
        for (var i = 0; i < paths.Length || i < _pictures.Count; i++)
        {
            if (i == _pictures.Count) _pictures.Add(Copy(picture));
            _pictures[i].Host.SetActive(i < paths.Length);
            if (i < paths.Length) _pictures[i].URL = paths[i];
            else _pictures[i].ReleaseImage();
        }
    }

    /// <summary>Shows or hides the titles.</summary>
    public void ShowPictures(bool areShown)
    {
        for (var i = 0; i < _pictureCount; i++) _pictures[i].Host.SetActive(areShown);
    }

    /// <summary>An effect that stays over the head, by its row in the table of decorations; below 1 for none.</summary>
    public void SetEffect(HeadEffects kind, int decoration) => _effects[(int)kind].Show(decoration, Anchor, Height);

    internal void Forget()
    {
        for (var place = HeadSign.Team; place <= HeadSign.Quest; place++) SetSign(place, null);
        _timer?.Dispose();
        SetGuild("", Color.White);
        SetRow();
        SetPictures();
        SetShield(null);
        foreach (var effect in _effects) effect.Show(0, null, 0);
        (Anchor, Owner, IsHidden, Weight, TitleID, HonourID) = (null, null, false, 0, 0, 0);
        (_left, _shown, _lift, _isFolded) = (-1, -1, 0, false);
    }

    private static T Copy<T>(T template) where T : Component
    {
        var copy = UITools.AddChild(template.Transform.Parent!.Host, template.Host);
        copy.SetActive(true);
        return copy.GetComponent<T>()!;
    }

    private void Write(UILabel? to, string text, Color color)
    {
        if (to == null)
            return;
        _isStale |= to.text != text;
        (to.text, to.color) = (text, Legible(color));
    }

    /// <summary>Dark colours are lost on grass and stone: they become lighter.</summary>
    private static Color Legible(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B is < Dark and var light
        ? new Color(Lighter(color.R, light), Lighter(color.G, light), Lighter(color.B, light), color.A) : color;

    private static float Lighter(float part, float light) => part + (1 - part) * (Dark - light) / (1 - light);

    /// <summary>Puts everything into its place and measures it.</summary>
    private void Arrange()
    {
        _isStale = false;
        var half = label is { text.Length: > 0 } ? label.width / 2f : 0;
        var top = half > 0 ? label!.height + Gap : 0;
        _half = Math.Max(Beside(half, -1, FirstLine, HeadSign.Team, HeadSign.Rank, HeadSign.Element), Beside(half, 1, FirstLine, HeadSign.Buff, HeadSign.Master));
        if (guild is { text.Length: > 0 })
        {
            guild.Transform.LocalPosition = new Vector3(0, top, 0);
            _half = Math.Max(_half, Beside(guild.width / 2f, -1, top + guild.height / 2f, HeadSign.Ally));
            top += guild.height + Gap;
        }
        if (_rowCount > 0)
        {
            var left = (SignSize - _rowCount * _pitch) / 2;
            for (var i = 0; i < _rowCount; i++) _row[i].Transform.LocalPosition = new Vector3(left + i * _pitch, top + SignSize / 2, 0);
            _half = Math.Max(_half, _rowCount * _pitch / 2);
            top += SignSize + Gap;
        }
        for (var i = 0; i < _pictureCount; i++)
        {
            var size = _pictures[i].GetComponent<UIWidget>()!.localSize;
            _pictures[i].Transform.LocalPosition = new Vector3(0, top + size.Y / 2, 0);
            _half = Math.Max(_half, size.X / 2);
            top += size.Y + Gap;
        }
        if (_signs[(int)HeadSign.Quest] is { Host.ActiveSelf: true } quest)
        {
            quest.Resize((int)QuestSize, (int)QuestSize);
            quest.Transform.LocalPosition = new Vector3(0, top + QuestSize / 2, 0);
            top += QuestSize;
        }
        _top = top;
        _bottom = guard?.ActiveSelf == true ? 18 : bar?.ActiveSelf == true ? 11 : 0;
        if (_bottom > 0) _half = Math.Max(_half, BarHalf);
    }

    /// <summary>Lines signs up on one side of the words and returns how far they reach.</summary>
    private float Beside(float from, int side, float y, params ReadOnlySpan<HeadSign> places)
    {
        foreach (var place in places)
            if (_signs[(int)place] is { Host.ActiveSelf: true } shown)
            {
                shown.Transform.LocalPosition = new Vector3(side * (from + Gap + SignSize / 2), y, 0);
                from += SignSize + Gap;
            }
        return from;
    }
}
