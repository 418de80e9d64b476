using System.Numerics;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Decides what stands in great letters over the scene: one thing at a time, the greatest first, and only while no window wants to be read.
/// The small lines below make room for it.</summary>
public sealed class BannerQueue : Behaviour
{
    /// <summary>The greatest last.</summary>
    internal enum Rank { MapName, BossReset, Story, LevelUp, Victory, StoryEnd }

    /// <summary>Seconds for which a place or a victory is news.</summary>
    private const double ExpiryTime = 8;

    /// <summary>Seconds in which it goes, and for which it stands there at least though it is no longer true.</summary>
    private const double FadeTime = 0.5, MinDuration = 1.5;

    /// <summary>Between the words and the middle of an ornament, and from there to the edge.</summary>
    private const int OrnamentGap = 46, OrnamentMargin = 76;

    /// <summary>Centimetres that he may go before what he saw is out of his sight. Some places he sees from ten metres away, and walks on to them.</summary>
    private const int SightRange = 1000;

    /// <summary>In units from the middle of the screen: there a banner will stand, and lines that are read leave it free before.</summary>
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

    /// <summary>What else has to be said waits for it, also for the name of a land that he has just come to.</summary>
    public static bool IsBusy => _announcedMap != Global.Data.GameScene?.MapCode || _current != null || Queue.Count > 0;

    /// <summary>How much of what is shown can be seen, while it comes and goes.</summary>
    public static float Alpha { get; private set; }

    internal static void ShowText(Rank rank, string words) => Add(new Banner(rank, words, null, null));

    /// <summary>What there is to see where he stands: it means nothing to him once he has gone on.</summary>
    internal static void ShowTextHere(Rank rank, string words)
    {
        if (Global.Data.GameScene is { Leader.Coordinate: var at } scene) Add(new Banner(rank, words, null, null) { Location = (scene.MapCode, at) });
    }

    /// <summary>It stands there for as long as it is true, but makes way for what is greater.</summary>
    internal static void ShowTextWhile(Rank rank, string words, Func<bool> isTrue) => Add(new Banner(rank, words, null, null) { Condition = isTrue });

    /// <summary>For what has a picture of its own.</summary>
    internal static void ShowPanel(Rank rank, Action open, Action close) => Add(new Banner(rank, "", open, close));

    protected override void OnCreated() => _placement = Host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline });

    protected override void OnStarted() => Clear();

    /// <summary>It is looked at anew before it is seen again.</summary>
    protected override void OnDisabled() => Content.alpha = Alpha = 0;

    protected override void OnDestroyed() => Clear();

    protected override void OnUpdate()
    {
        var now = GameTime.RealTime;
        var isHidden = UIManager.Instance.HidesMessages;
        if (Global.Data.GameScene is { Leader: not null } scene && scene.MapCode != _announcedMap && Global.Data.PlayGame && !isHidden)
        {
            _announcedMap = scene.MapCode;
            // The name of the last one may still stand there, or what there was to see before its gate.
            if (_current is { Rank: Rank.MapName } or { Location: not null, IsExpired: true }) _current = null;
            ShowText(Rank.MapName, Global.GetLang(ConfigSettings.GetMapNameByCode(_announcedMap)));
        }
        var isFree = !isHidden && !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion;
        if (_hideAt == double.PositiveInfinity && _current is { Condition: not null } lasting && (lasting.IsExpired || lasting.IsOutranked))
            _hideAt = Math.Max(now, _shownAt + MinDuration) + FadeTime;
        // A boss has fallen, and soon a dungeon's result may cover all. What was not read by then comes again.
        var hasWon = isFree && Queue.Exists(static news => news.Rank == Rank.Victory);
        if (hasWon && _current is { Rank: < Rank.Victory }) _hideAt = Math.Min(_hideAt, now + FadeTime);
        if (_current is { } old && (!isFree || now >= _hideAt))
        {
            old.OnHide?.Invoke();
            _current = null;
            if (old.Condition != null || now < _shownAt + old.ReadingTime) Requeue(old);
        }
        if (hasWon) _placement.Reserve(BannerCenter, BannerSize);
        if (_current == null && isFree && Queue.Exists(static news => news.QueuedAt < GameTime.RealTime) && Dequeue() is { } next)
        {
            (_current, _shownAt, _hideAt, Text.text) = (next, now, now + next.Duration, next.Text);
            FitBackground();
            next.OnShow?.Invoke();
        }
        Alpha = _current == null ? 0 : (float)Math.Clamp(Math.Min((now - _shownAt) * 4, (_hideAt - now) / FadeTime), 0, 1);
        Content.alpha = Alpha;
        Content.Host.SetActive(_current is { Text.Length: > 0 });
        Toasts.AvailableLines = _current?.Rank switch { null => Toasts.MaxLines, Rank.StoryEnd => 0, _ => 1 };
    }

    /// <summary>The ground is as large as the words need, with an ornament on each side.</summary>
    private void FitBackground()
    {
        var size = Text.printedSize;
        var width = Math.Max(MinWidth, (int)size.X + 2 * (OrnamentGap + OrnamentMargin));
        Background.Resize(width, size.Y > Text.fontSize * 1.5f ? TwoLineHeight : OneLineHeight);
        foreach (var (ornament, side) in new[] { (LeftOrnament, -1), (RightOrnament, 1) })
            ornament.Transform.LocalPosition = ornament.Transform.LocalPosition with { X = side * (width / 2 - OrnamentMargin) };
    }

    /// <summary>The newest takes the place of an older one of its kind.</summary>
    private static void Add(Banner news)
    {
        Queue.RemoveAll(other => other.Rank == news.Rank);
        Queue.Add(news);
    }

    /// <summary>It was not read, and comes again if nothing newer of its kind waits.</summary>
    private static void Requeue(Banner news)
    {
        if (!Queue.Exists(other => other.Rank == news.Rank)) Queue.Add(news);
    }

    private static Banner? Dequeue()
    {
        Queue.RemoveAll(static news => news.IsExpired);
        var next = Queue.MaxBy(static news => news.Rank);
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

        /// <summary>Null for what has happened.</summary>
        public Func<bool>? Condition { get; init; }

        public bool IsOutranked => Queue.Exists(news => news.Rank > Rank);

        /// <summary>Where it was seen, if that matters.</summary>
        public (int Map, Point Place)? Location { get; init; }

        public bool IsExpired => Condition != null ? !Condition() : IsOutOfSight || Rank is Rank.MapName or Rank.BossReset or Rank.Victory && GameTime.RealTime > QueuedAt + ExpiryTime;

        private bool IsOutOfSight => Location is var (map, place)
            && !(Global.Data.GameScene is { Leader: { } leader } scene && scene.MapCode == map && Global.InCircle(leader.Coordinate, place, SightRange));

        /// <summary>Seconds in which it is read; what was covered earlier comes again. Most are a few words, the greatest have more to say.</summary>
        public double ReadingTime => Rank > Rank.Story ? Duration * 0.6 : 1.5;

        public double Duration => Condition != null ? double.PositiveInfinity : Rank switch { Rank.MapName or Rank.BossReset => 2.6, Rank.LevelUp => 3.5, Rank.Victory => 4, Rank.Story => 5, _ => 7 };
    }
}
