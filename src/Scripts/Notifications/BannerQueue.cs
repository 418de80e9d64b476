using System.Numerics;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Shows large banners over the scene, one at a time and the most important first, while no window or question is open. Smaller
/// messages below make room for them.</summary>
public sealed class BannerQueue : Behaviour
{
    /// <summary>In order of importance, the most important last.</summary>
    internal enum Rank { MapName, BossReset, Story, LevelUp, Victory, StoryEnd }

    /// <summary>In seconds: the name of a map, a boss reset or a victory is dropped if it has waited for longer.</summary>
    private const double ExpiryTime = 8;

    /// <summary>Duration of the fade-out, in seconds.</summary>
    private const double FadeTime = 0.5;

    /// <summary>In seconds: a banner with a condition is shown for at least this time, even if the condition ends earlier.</summary>
    private const double MinDuration = 1.5;

    /// <summary>Distance from the text to the middle of an ornament.</summary>
    private const int OrnamentGap = 46;

    /// <summary>Distance from the middle of an ornament to the edge of the banner.</summary>
    private const int OrnamentMargin = 76;

    /// <summary>In centimetres: a text about a place is dropped when the hero is farther away than this.</summary>
    private const int SightRange = 1000;

    /// <summary>The banner's area, relative to the middle of the screen. It is reserved shortly before a victory banner, so that other
    /// texts do not move there.</summary>
    private static readonly Vector2 BannerCenter = new(0, 200), BannerSize = new(760, 128);

    private const int OneLineHeight = 78, TwoLineHeight = 124, MinWidth = 560;

    private static readonly List<Banner> Queue = [];

    private static Banner? _current;
    private static int _announcedMap;

    public UIWidget Content = null!;
    public UISprite Background = null!;
    public UILabel Text = null!;
    public SceneObject LeftOrnament = null!, RightOrnament = null!;

    private LabelPlacement _placement = null!;
    private double _shownAt, _hideAt;

    /// <summary>Whether a banner is shown or waiting, including the name of a map that the hero has just entered. Less important messages
    /// wait for it.</summary>
    public static bool IsBusy => _announcedMap != Global.Data.GameScene?.MapCode || _current != null || Queue.Count > 0;

    /// <summary>Opacity of the current banner, from 0 to 1.</summary>
    public static float Alpha { get; private set; }

    internal static void ShowText(Rank rank, string text) => Add(new Banner(rank, text, null, null));

    /// <summary>Shows a text that belongs to the hero's position. It is dropped when he has left.</summary>
    internal static void ShowTextHere(Rank rank, string text)
    {
        if (Global.Data.GameScene is { Leader.Coordinate: var at } scene)
            Add(new Banner(rank, text, null, null) { Location = (scene.MapCode, at) });
    }

    /// <summary>Shows a text for as long as the condition is true. More important banners interrupt it.</summary>
    internal static void ShowTextWhile(Rank rank, string text, Func<bool> isTrue) =>
        Add(new Banner(rank, text, null, null) { Condition = isTrue });

    /// <summary>Shows a panel with its own design instead of a text.</summary>
    internal static void ShowPanel(Rank rank, Action open, Action close) => Add(new Banner(rank, "", open, close));

    protected override void OnCreated() =>
        _placement = Host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline });

    protected override void OnStarted() => Clear();

    /// <summary>Hides the banner until the next update has checked whether it still applies.</summary>
    protected override void OnDisabled() => Content.alpha = Alpha = 0;

    protected override void OnDestroyed() => Clear();

    protected override void OnUpdate()
    {
        var now = GameTime.RealTime;
        var isHidden = UIManager.Instance.HidesMessages;
        if (!isHidden) AnnounceMap();
        var isFree = !isHidden && !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion;
        if (_hideAt == double.PositiveInfinity && _current is { Condition: not null } current && (current.IsExpired || current.IsOutranked))
            _hideAt = Math.Max(now, _shownAt + MinDuration) + FadeTime;
        // The result of a dungeon may soon cover the screen, so a victory shortens the current banner. If that one was not shown long
        // enough, it comes again.
        var hasVictory = isFree && Queue.Exists(static banner => banner.Rank == Rank.Victory);
        if (hasVictory && _current is { Rank: < Rank.Victory }) _hideAt = Math.Min(_hideAt, now + FadeTime);
        if (!isFree || now >= _hideAt) HideCurrent();
        if (hasVictory) _placement.Reserve(BannerCenter, BannerSize);
        if (_current == null && isFree) ShowNext();
        Alpha = _current == null ? 0 : (float)Math.Clamp(Math.Min((now - _shownAt) * 4, (_hideAt - now) / FadeTime), 0, 1);
        Content.alpha = Alpha;
        Content.Host.SetActive(_current is { Text.Length: > 0 });
        Toasts.AvailableLines = _current?.Rank switch { null => Toasts.MaxLines, Rank.StoryEnd => 0, _ => 1 };
    }

    /// <summary>Shows the name of the map when the hero has entered a new one.</summary>
    private static void AnnounceMap()
    {
        if (!Global.Data.PlayGame || Global.Data.GameScene is not { Leader: not null } scene || scene.MapCode == _announcedMap)
            return;
        _announcedMap = scene.MapCode;
        // The name of the previous map, or a text about a place there, no longer applies.
        if (_current is { Rank: Rank.MapName } or { Location: not null, IsExpired: true }) _current = null;
        ShowText(Rank.MapName, Global.GetLang(ConfigSettings.GetMapNameByCode(_announcedMap)));
    }

    private void HideCurrent()
    {
        if (_current is not { } banner)
            return;
        banner.OnHide?.Invoke();
        _current = null;
        var wasRead = GameTime.RealTime >= _shownAt + banner.ReadingTime;
        if (banner.Condition != null || !wasRead) Requeue(banner);
    }

    private void ShowNext()
    {
        // Wait one frame, so that the most important of several new banners comes first.
        if (!Queue.Exists(static banner => banner.QueuedAt < GameTime.RealTime) || Dequeue() is not { } next)
            return;
        _current = next;
        _shownAt = GameTime.RealTime;
        _hideAt = _shownAt + next.Duration;
        Text.text = next.Text;
        FitBackground();
        next.OnShow?.Invoke();
    }

    /// <summary>Fits the background to the text, with an ornament on each side.</summary>
    private void FitBackground()
    {
        var size = Text.printedSize;
        var width = Math.Max(MinWidth, (int)size.X + 2 * (OrnamentGap + OrnamentMargin));
        Background.Resize(width, size.Y > Text.fontSize * 1.5f ? TwoLineHeight : OneLineHeight);
        foreach (var (ornament, side) in new[] { (LeftOrnament, -1), (RightOrnament, 1) })
            ornament.Transform.LocalPosition = ornament.Transform.LocalPosition with { X = side * (width / 2 - OrnamentMargin) };
    }

    /// <summary>Adds a banner and replaces a waiting one of the same rank.</summary>
    private static void Add(Banner banner)
    {
        Queue.RemoveAll(other => other.Rank == banner.Rank);
        Queue.Add(banner);
    }

    /// <summary>Shows an interrupted banner again, unless a newer one of the same rank is waiting.</summary>
    private static void Requeue(Banner banner)
    {
        if (!Queue.Exists(other => other.Rank == banner.Rank)) Queue.Add(banner);
    }

    private static Banner? Dequeue()
    {
        Queue.RemoveAll(static banner => banner.IsExpired);
        var next = Queue.MaxBy(static banner => banner.Rank);
        if (next != null) Queue.Remove(next);
        return next;
    }

    private static void Clear()
    {
        _current?.OnHide?.Invoke();
        Queue.Clear();
        _current = null;
        _announcedMap = 0;
        Toasts.AvailableLines = Toasts.MaxLines;
    }

    private sealed record Banner(Rank Rank, string Text, Action? OnShow, Action? OnHide)
    {
        public double QueuedAt { get; } = GameTime.RealTime;

        /// <summary>If set, the banner is shown for as long as this returns true.</summary>
        public Func<bool>? Condition { get; init; }

        public bool IsOutranked => Queue.Exists(banner => banner.Rank > Rank);

        /// <summary>If set, the banner is dropped when the hero has left this place.</summary>
        public (int Map, Point Place)? Location { get; init; }

        public bool IsExpired
        {
            get
            {
                if (Condition != null)
                    return !Condition();
                var isOld = Rank is Rank.MapName or Rank.BossReset or Rank.Victory && GameTime.RealTime > QueuedAt + ExpiryTime;
                return isOld || IsOutOfSight;
            }
        }

        private bool IsOutOfSight => Location is var (map, position)
            && !(Global.Data.GameScene is { Leader: { } leader } scene && scene.MapCode == map
            && Global.InCircle(leader.Coordinate, position, SightRange));

        /// <summary>In seconds: a banner that was shown for a shorter time comes again.</summary>
        public double ReadingTime => Rank > Rank.Story ? Duration * 0.6 : 1.5;

        public double Duration => Rank switch
        {
            _ when Condition != null => double.PositiveInfinity,
            Rank.MapName or Rank.BossReset => 2.6,
            Rank.LevelUp => 3.5,
            Rank.Victory => 4,
            Rank.Story => 5,
            _ => 7,
        };
    }
}
