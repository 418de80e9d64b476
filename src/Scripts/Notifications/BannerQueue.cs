using System.Numerics;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Decides what stands in great letters over the scene: one thing at a time, the greatest first, and only while no window wants to be read.
/// The small lines below make room for it.</summary>
public sealed class BannerQueue : Behaviour
{
    /// <summary>The greatest last.</summary>
    internal enum Rank { Land, Foe, Story, Level, Boss, End }

    /// <summary>Seconds for which a place or a victory is news.</summary>
    private const double Fresh = 8;

    /// <summary>Seconds in which it goes, and for which it stands there at least though it is no longer true.</summary>
    private const double Fading = 0.5, Shortest = 1.5;

    /// <summary>Between the words and the middle of an ornament, and from there to the edge.</summary>
    private const int Beside = 46, Rim = 76;

    /// <summary>Centimetres that he may go before what he saw is out of his sight. Some places he sees from ten metres away, and walks on to them.</summary>
    private const int InSight = 1000;

    /// <summary>In units from the middle of the screen: there a banner will stand, and lines that are read leave it free before.</summary>
    private static readonly Vector2 Middle = new(0, 200), Size = new(760, 128);

    private const int OneLine = 78, TwoLines = 124, Narrowest = 560;

    private static readonly List<News> Waiting = [];

    private static News? _shown;
    private static int _map;

    public UIWidget All = null!;
    public UISprite Ground = null!;
    public UILabel Words = null!;
    public SceneObject Left = null!, Right = null!;

    private LabelPlacement _place = null!;
    private double _since, _end;

    /// <summary>What else has to be said waits for it, also for the name of a land that he has just come to.</summary>
    public static bool IsShown => _map != Global.Data.GameScene?.MapCode || _shown != null || Waiting.Count > 0;

    /// <summary>How much of what is shown can be seen, while it comes and goes.</summary>
    public static float Alpha { get; private set; }

    internal static void Say(Rank rank, string words) => Add(new News(rank, words, null, null));

    /// <summary>What there is to see where he stands: it means nothing to him once he has gone on.</summary>
    internal static void SayHere(Rank rank, string words)
    {
        if (Global.Data.GameScene is { Leader.Coordinate: var at } scene) Add(new News(rank, words, null, null) { At = (scene.MapCode, at) });
    }

    /// <summary>It stands there for as long as it is true, but makes way for what is greater.</summary>
    internal static void SayWhile(Rank rank, string words, Func<bool> isTrue) => Add(new News(rank, words, null, null) { IsTrue = isTrue });

    /// <summary>For what has a picture of its own.</summary>
    internal static void Show(Rank rank, Action open, Action close) => Add(new News(rank, "", open, close));

    protected override void OnCreated() => _place = Host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline });

    protected override void OnStarted() => Forget();

    /// <summary>It is looked at anew before it is seen again.</summary>
    protected override void OnDisabled() => All.alpha = Alpha = 0;

    protected override void OnDestroyed() => Forget();

    protected override void OnUpdate()
    {
        var now = GameTime.RealTime;
        var isHidden = UIManager.Instance.HidesMessages;
        if (Global.Data.GameScene is { Leader: not null } scene && scene.MapCode != _map && Global.Data.PlayGame && !isHidden)
        {
            _map = scene.MapCode;
            // The name of the last one may still stand there, or what there was to see before its gate.
            if (_shown is { Rank: Rank.Land } or { At: not null, IsOld: true }) _shown = null;
            Say(Rank.Land, Global.GetLang(ConfigSettings.GetMapNameByCode(_map)));
        }
        var isFree = !isHidden && !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion;
        if (_end == double.PositiveInfinity && _shown is { IsTrue: not null } lasting && (lasting.IsOld || lasting.IsOutranked))
            _end = Math.Max(now, _since + Shortest) + Fading;
        // A boss has fallen, and soon a dungeon's result may cover all. What was not read by then comes again.
        var hasWon = isFree && Waiting.Exists(static news => news.Rank == Rank.Boss);
        if (hasWon && _shown is { Rank: < Rank.Boss }) _end = Math.Min(_end, now + Fading);
        if (_shown is { } old && (!isFree || now >= _end))
        {
            old.Close?.Invoke();
            _shown = null;
            if (old.IsTrue != null || now < _since + old.Glance) PutBack(old);
        }
        if (hasWon) _place.Reserve(Middle, Size);
        if (_shown == null && isFree && Waiting.Exists(static news => news.Told < GameTime.RealTime) && TakeNext() is { } next)
        {
            (_shown, _since, _end, Words.text) = (next, now, now + next.Stay, next.Words);
            Fit();
            next.Open?.Invoke();
        }
        Alpha = _shown == null ? 0 : (float)Math.Clamp(Math.Min((now - _since) * 4, (_end - now) / Fading), 0, 1);
        All.alpha = Alpha;
        All.Host.SetActive(_shown is { Words.Length: > 0 });
        Toasts.AvailableLines = _shown?.Rank switch { null => Toasts.MaxLines, Rank.End => 0, _ => 1 };
    }

    /// <summary>The ground is as large as the words need, with an ornament on each side.</summary>
    private void Fit()
    {
        var size = Words.printedSize;
        var width = Math.Max(Narrowest, (int)size.X + 2 * (Beside + Rim));
        Ground.Resize(width, size.Y > Words.fontSize * 1.5f ? TwoLines : OneLine);
        foreach (var (ornament, side) in new[] { (Left, -1), (Right, 1) })
            ornament.Transform.LocalPosition = ornament.Transform.LocalPosition with { X = side * (width / 2 - Rim) };
    }

    /// <summary>The newest takes the place of an older one of its kind.</summary>
    private static void Add(News news)
    {
        Waiting.RemoveAll(other => other.Rank == news.Rank);
        Waiting.Add(news);
    }

    /// <summary>It was not read, and comes again if nothing newer of its kind waits.</summary>
    private static void PutBack(News news)
    {
        if (!Waiting.Exists(other => other.Rank == news.Rank)) Waiting.Add(news);
    }

    private static News? TakeNext()
    {
        Waiting.RemoveAll(static news => news.IsOld);
        var next = Waiting.MaxBy(static news => news.Rank);
        if (next != null) Waiting.Remove(next);
        return next;
    }

    private static void Forget()
    {
        _shown?.Close?.Invoke();
        Waiting.Clear();
        _shown = null;
        _map = 0;
        Toasts.AvailableLines = Toasts.MaxLines;
    }

    private sealed record News(Rank Rank, string Words, Action? Open, Action? Close)
    {
        public double Told { get; } = GameTime.RealTime;

        /// <summary>Null for what has happened.</summary>
        public Func<bool>? IsTrue { get; init; }

        public bool IsOutranked => Waiting.Exists(news => news.Rank > Rank);

        /// <summary>Where it was seen, if that matters.</summary>
        public (int Map, Point Place)? At { get; init; }

        public bool IsOld => IsTrue != null ? !IsTrue() : IsOutOfSight || Rank is Rank.Land or Rank.Foe or Rank.Boss && GameTime.RealTime > Told + Fresh;

        private bool IsOutOfSight => At is var (map, place)
            && !(Global.Data.GameScene is { Leader: { } leader } scene && scene.MapCode == map && Global.InCircle(leader.Coordinate, place, InSight));

        /// <summary>Seconds in which it is read; what was covered earlier comes again. Most are a few words, the greatest have more to say.</summary>
        public double Glance => Rank > Rank.Story ? Stay * 0.6 : 1.5;

        public double Stay => IsTrue != null ? double.PositiveInfinity : Rank switch { Rank.Land or Rank.Foe => 2.6, Rank.Level => 3.5, Rank.Boss => 4, Rank.Story => 5, _ => 7 };
    }
}
