using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Decides where words stand over the scene: as near to their own place as they can, but not before the hero and his name, whom the camera shows beside him, ground
/// that glows, or words that matter more. Their parent lies in the middle of the screen.</summary>
public class LabelPlacement : Behaviour
{
    /// <summary>The first make way for the later ones.</summary>
    public enum LabelPriority { Values, Hint, Headline, Speech }

    /// <summary>In units: half of the leader's name. How far he himself reaches, as a part of his height on the picture.</summary>
    private static readonly Vector2 OwnName = new(80, 28), OwnBody = new(0.33f, 0.5f);

    /// <summary>How much more they matter than ground that glows, of which a part is enough.</summary>
    private const float Hero = 20, Words = 10, Opponent = 5;

    /// <summary>After a common foe or a villager soon comes another one. Words take their place beside him, and do not leave it for the next.</summary>
    private const float Another = Slack * 0.9f;

    /// <summary>In units: how far words look for a place, the steps in which they do, and how far they would go to leave the middle of ground that glows.
    /// A great boss lights all of it around him: they stay with him.</summary>
    private const float Farthest = 800, Stride = 20, FromGlow = 500;

    private const int Sides = 16;

    /// <summary>Words that belong to nobody stay in the middle if they can: so much nearer seems to them what is above or below.</summary>
    private const float Upright = 0.4f;

    /// <summary>Whom the camera shows takes so much of the circle around him on the picture.</summary>
    private static readonly Vector2 Body = new(0.85f, 0.7f);

    /// <summary>Who reads is not disturbed for less.</summary>
    private const float Slack = 0.3f;

    /// <summary>What comes to where they stand is on its way: they leave it so much more room that they need not go again at once.</summary>
    private const float Spare = 1.5f;

    /// <summary>Seconds in which words come, and until which they have been read. In between a hint makes way for ground that glows and for greater words
    /// only: hero and foe wander over the picture with the camera.</summary>
    private const double Coming = 0.25, Read = 3;

    private const float Pace = 8;

    private static readonly List<LabelPlacement> All = [];
    private protected static readonly List<(Vector2 Middle, Vector2 Reach, float Worth)> Seen = [];

    /// <summary>Where the hero was last seen on the picture of a camera. After a close look at somebody he is there again, and words that come before keep it free.</summary>
    private static (Camera Eye, Vector2 Head, Vector2 Feet)? _hero;

    public LabelPriority Rank;

    /// <summary>It is as large as the words. Without it somebody else asks for their place.</summary>
    public UIWidget? Ground;

    private Vector3? _home;

    /// <summary>How far it is to step aside, and how far it has.</summary>
    private Vector2? _goal, _aside;

    /// <summary>When they came, or would have come if they had always stood here.</summary>
    private double _since;

    private (Vector2 Middle, Vector2 Reach) _taken;
    private int _takenIn;

    private bool IsComing => GameTime.RealTime < _since + Coming;

    /// <summary>The place near to one where a sign leaves free what must be seen; above it if it can be. The farther one is, the less another one may cover.</summary>
    /// <param name="seen">Ovals: middle and reach, in units, and how much each matters.</param>
    /// <param name="across">How far it looks to the sides for each unit that it looks up and down.</param>
    /// <param name="spare">How much larger than they are it takes them to be.</param>
    internal static Vector2 Clear(Vector2 at, Vector2 size, List<(Vector2 Middle, Vector2 Reach, float Worth)> seen, float across = 1, float spare = 1)
    {
        var from = PlayerCamera.Clear(at, size);
        var best = at;
        var least = float.MaxValue;
        for (var far = 0f; far <= Farthest && far / FromGlow < least; far += Stride)
            for (var i = 0; i < (far == 0 ? 1 : Sides); i++)
            {
                var (x, y) = MathF.SinCos((i % 2 == 0 ? -i : i + 1) * MathF.PI / Sides);
                var place = PlayerCamera.Clear(from + new Vector2(x * across, y) * far, size);
                if (Covered(place, size, seen, spare) + far / FromGlow is var cost && cost < least) (best, least) = (place, cost);
            }
        return best;
    }

    /// <summary>How far words have to step aside now. They may ask once a frame.</summary>
    /// <param name="at">The middle of their lower edge, in units from the middle of the screen.</param>
    internal Vector2 Aside(Vector2 at, Vector2 size)
    {
        if (Global.MainCamera.OrNull() is not { } eye)
            return default;
        if (_takenIn < GameTime.Frame - 1) (_goal, _aside, _since) = (null, null, GameTime.RealTime);
        var goal = Choose(eye, at, size);
        _goal = goal;
        _aside = IsComing ? goal : Vector2.Lerp(goal, _aside ?? goal, MathF.Exp(-Pace * GameTime.RealDelta));
        _taken = (at + goal + new Vector2(0, size.Y / 2), size / 2);
        _takenIn = GameTime.Frame;
        return _aside.Value;
    }

    /// <summary>How far they are to step aside. Where words are read they stay, unless they cover too much there.</summary>
    private protected virtual Vector2 Choose(Camera eye, Vector2 at, Vector2 size)
    {
        var isRead = Rank == LabelPriority.Hint && !IsComing && GameTime.RealTime < _since + Read;
        Look(eye, !isRead);
        // They would go over the buttons in the window of his defeat. Their own place is above it.
        if (Global.Data.GameScene?.Leader is { VLife: <= 0 })
        {
            Seen.Clear();
            _goal = Vector2.Zero;
        }
        // With another line they are higher, and the first would go up over the frame of the foe.
        if (_goal is { } kept) _goal = PlayerCamera.Clear(at + kept, size) - at;
        var covered = _goal is { } old ? Covered(at + old, size, Seen) : float.MaxValue;
        if (_goal is { } near && covered <= Slack)
            return near;
        if (isRead) Look(eye, true);
        if (!IsComing) _since = GameTime.RealTime - Coming;
        var best = Clear(at, size, Seen, Upright, _goal == null ? 1 : Spare);
        if (_goal is { } enough && Covered(best, size, Seen) >= covered - Slack)
            return enough;
        if (_aside is { } from && PassesHero(at + from, best, size)) _aside = best - at;
        return best - at;
    }

    /// <summary>Words that have a place of their own stand there in this frame. Others make way for them.</summary>
    /// <param name="middle">In units from the middle of the screen.</param>
    public void Keep(Vector2 middle, Vector2 size) => (_taken, _takenIn) = ((middle, size / 2), GameTime.Frame);

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);

    protected override void OnLateUpdate()
    {
        if (Ground == null)
            return;
        var home = _home ??= Transform.LocalPosition;
        Transform.LocalPosition = home + new Vector3(Aside(new(home.X, home.Y - Ground.height / 2f), new(Ground.width, Ground.height)), 0);
    }

    private static float Covered(Vector2 place, Vector2 size, List<(Vector2 Middle, Vector2 Reach, float Worth)> seen, float spare = 1)
    {
        var sum = 0f;
        var half = new Vector2(size.X / 2, 0);
        foreach (var (middle, reach, worth) in seen)
            sum += worth * Math.Max(0, 1 - ((Vector2.Clamp(middle, place - half, place + half with { Y = size.Y }) - middle) / (reach * spare)).Length());
        return sum;
    }

    /// <summary>Words that slid there would go over the hero: they are there at once instead.</summary>
    private static bool PassesHero(Vector2 from, Vector2 to, Vector2 size)
    {
        var most = Covered(from, size, Seen) + Hero / 2;
        for (var part = 0.1f; part < 1; part += 0.1f)
            if (Covered(Vector2.Lerp(from, to, part), size, Seen) > most) return true;
        return false;
    }

    /// <summary>The one that his quest wants lit: it catches just when he is told that he is done.</summary>
    private static GSprite? Lamp() => Super.GetMainTaskVO() is { TargetType1: GScene.GatheringTask } quest ? ObjectsManager.FindSprite(GScene.FirstNpc + quest.TargetNPC1) : null;

    /// <summary>Finds on the picture what must be seen.</summary>
    /// <param name="withBodies">Hero and foe, too.</param>
    private void Look(Camera eye, bool withBodies)
    {
        // Where the fight ends the camera goes back at once to stand behind him, and he comes to the middle: words that took their place before crossed the picture as he did.
        Look(eye, withBodies, withBodies ? Body : null, IsFollowed(eye) && eye.OpponentSphere.Radius <= 0 ? At(eye, eye.Subject!.Value) : default);
        if (withBodies && Rank == LabelPriority.Hint && Lamp() is { } lamp && PlayerCamera.Around(lamp) is (var flame, var wide)) Add(eye, flame, Body * wide, Opponent);
        foreach (var other in All)
            if (other.Rank > Rank && other._takenIn >= GameTime.Frame - 1) Seen.Add((other._taken.Middle, other._taken.Reach, Words));
    }

    /// <param name="foe">How much of him stays free, as a part of the circle around him.</param>
    /// <param name="step">How far the picture is about to go.</param>
    private protected static void Look(Camera eye, bool withHero, Vector2? foe, Vector2 step = default)
    {
        Seen.Clear();
        var isFollowed = IsFollowed(eye);
        if (isFollowed)
            _hero = Global.Data.GameScene?.Leader is { CurrTrans: { } place } leader
                ? (eye, At(eye, place.Position + Vector3.UnitY * Nameplates.HeightOf(leader)) - step, At(eye, place.Position) - step) : null;
        if (withHero && _hero is var (seenBy, head, feet) && seenBy == eye)
        {
            Seen.Add((head + new Vector2(0, OwnName.Y / 3), OwnName, Hero));
            Seen.Add(((head + feet) / 2, OwnBody * Vector2.Distance(head, feet), Hero));
        }
        foreach (var (middle, radius) in eye.KeptVisible) Add(eye, middle, new Vector2(1, -eye.Transform.Forward.Y) * radius, 1);
        if (foe is { } part && isFollowed && eye.OpponentSphere is (var body, > 0 and var reach))
            Add(eye, body, part * reach, Global.Data.GameScene?.Targets.Opponent is { IsEliteOrBoss: true } ? Opponent : Another);
    }

    private protected static bool IsFollowed(Camera eye) => eye is { Subject: not null, Face: null };

    private static void Add(Camera eye, Vector3 middle, Vector2 reach, float worth)
    {
        var at = At(eye, middle);
        var beside = At(eye, middle + Vector3.Transform(Vector3.UnitX, eye.Transform.Rotation));
        Seen.Add((at, reach * (beside.X - at.X), worth));
    }

    private static Vector2 At(Camera eye, Vector3 there) => eye.WorldToScreen(there) is var pixel
        ? (new Vector2(pixel.X, pixel.Y) - new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2) / BatchesUtil.PixelsPerUnit : default;
}
