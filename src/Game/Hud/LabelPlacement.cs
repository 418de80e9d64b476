using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Decides where words stand over the scene: as near to their own place as they can, but not before the hero and his name, whom the camera shows beside him, ground
/// that glows, or words that matter more. Their parent lies in the middle of the screen.</summary>
public class LabelPlacement : Behaviour
{
    /// <summary>The first make way for the later ones.</summary>
    public enum LabelPriority { Values, Hint, Headline, Speech }

    /// <summary>In units: half of the leader's name. How far he himself reaches, as a part of his height on the picture.</summary>
    private static readonly Vector2 HeroNameSize = new(80, 28);
    private static readonly Vector2 HeroBodyShare = new(0.33f, 0.5f);

    /// <summary>How much more they matter than ground that glows, of which a part is enough.</summary>
    private const float HeroCost = 20;
    private const float LabelCost = 10;
    private const float BossCost = 5;

    /// <summary>After a common foe or a villager soon comes another one. Words take their place beside him, and do not leave it for the next.</summary>
    private const float CommonEnemyCost = Tolerance * 0.9f;

    /// <summary>In units: how far words look for a place, the steps in which they do, and how far they would go to leave the middle of ground that glows.
    /// A great boss lights all of it around him: they stay with him.</summary>
    private const float MaxDistance = 800;
    private const float SearchStep = 20;
    private const float DistanceCost = 500;

    private const int SearchDirections = 16;

    /// <summary>Words that belong to nobody stay in the middle if they can: so much nearer seems to them what is above or below.</summary>
    private const float HorizontalScale = 0.4f;

    /// <summary>Whom the camera shows takes so much of the circle around him on the picture.</summary>
    private static readonly Vector2 OpponentShare = new(0.85f, 0.7f);

    /// <summary>Who reads is not disturbed for less.</summary>
    private const float Tolerance = 0.3f;

    /// <summary>What comes to where they stand is on its way: they leave it so much more room that they need not go again at once.</summary>
    private const float MoveMargin = 1.5f;

    /// <summary>Seconds in which words come, and until which they have been read. In between a hint makes way for ground that glows and for greater words
    /// only: hero and foe wander over the picture with the camera.</summary>
    private const double AppearTime = 0.25;
    private const double ReadTime = 3;

    private const float SlideSpeed = 8;

    private static readonly List<LabelPlacement> All = [];
    private protected static readonly List<(Vector2 Middle, Vector2 Reach, float Worth)> Obstacles = [];

    /// <summary>Where the hero was last seen on the picture of a camera. After a close look at somebody he is there again, and words that come before keep it free.</summary>
    private static (Camera Eye, Vector2 Head, Vector2 Feet)? _lastHeroPosition;

    public LabelPriority Priority;

    /// <summary>It is as large as the words. Without it somebody else asks for their place.</summary>
    public UIWidget? Background;

    private Vector3? _ownPosition;

    /// <summary>How far it is to step aside, and how far it has.</summary>
    private Vector2? _targetOffset;
    private Vector2? _offset;

    /// <summary>When they came, or would have come if they had always stood here.</summary>
    private double _shownAt;

    private (Vector2 Middle, Vector2 Reach) _reservedArea;
    private int _reservedFrame;

    private bool IsAppearing => GameTime.RealTime < _shownAt + AppearTime;

    /// <summary>The place near to one where a sign leaves free what must be seen; above it if it can be. The farther one is, the less another one may cover.</summary>
    /// <param name="seen">Ovals: middle and reach, in units, and how much each matters.</param>
    /// <param name="across">How far it looks to the sides for each unit that it looks up and down.</param>
    /// <param name="spare">How much larger than they are it takes them to be.</param>
    internal static Vector2 FindFreePlace(Vector2 at, Vector2 size, List<(Vector2 Middle, Vector2 Reach, float Worth)> seen, float across = 1,
        float spare = 1)
    {
        var from = PlayerCamera.AvoidHud(at, size);
        var best = at;
        var least = float.MaxValue;
        for (var far = 0f; far <= MaxDistance && far / DistanceCost < least; far += SearchStep)
            for (var i = 0; i < (far == 0 ? 1 : SearchDirections); i++)
            {
                var (x, y) = MathF.SinCos((i % 2 == 0 ? -i : i + 1) * MathF.PI / SearchDirections);
                var place = PlayerCamera.AvoidHud(from + new Vector2(x * across, y) * far, size);
                if (ComputeCost(place, size, seen, spare) + far / DistanceCost is var cost && cost < least) (best, least) = (place, cost);
            }
        return best;
    }

    /// <summary>How far words have to step aside now. They may ask once a frame.</summary>
    /// <param name="at">The middle of their lower edge, in units from the middle of the screen.</param>
    internal Vector2 UpdateOffset(Vector2 at, Vector2 size)
    {
        if (Global.MainCamera.OrNull() is not { } eye)
            return default;
        if (_reservedFrame < GameTime.Frame - 1) (_targetOffset, _offset, _shownAt) = (null, null, GameTime.RealTime);
        var goal = ChooseOffset(eye, at, size);
        _targetOffset = goal;
        _offset = IsAppearing ? goal : Vector2.Lerp(goal, _offset ?? goal, MathF.Exp(-SlideSpeed * GameTime.RealDelta));
        _reservedArea = (at + goal + new Vector2(0, size.Y / 2), size / 2);
        _reservedFrame = GameTime.Frame;
        return _offset.Value;
    }

    /// <summary>How far they are to step aside. Where words are read they stay, unless they cover too much there.</summary>
    private protected virtual Vector2 ChooseOffset(Camera eye, Vector2 at, Vector2 size)
    {
        var isRead = Priority == LabelPriority.Hint && !IsAppearing && GameTime.RealTime < _shownAt + ReadTime;
        CollectObstacles(eye, !isRead);
        // They would go over the buttons in the window of his defeat. Their own place is above it.
        if (Global.Data.GameScene?.Leader is { VLife: <= 0 })
        {
            Obstacles.Clear();
            _targetOffset = Vector2.Zero;
        }
        // With another line they are higher, and the first would go up over the frame of the foe.
        if (_targetOffset is { } kept) _targetOffset = PlayerCamera.AvoidHud(at + kept, size) - at;
        var covered = _targetOffset is { } old ? ComputeCost(at + old, size, Obstacles) : float.MaxValue;
        if (_targetOffset is { } near && covered <= Tolerance)
            return near;
        if (isRead) CollectObstacles(eye, true);
        if (!IsAppearing) _shownAt = GameTime.RealTime - AppearTime;
        var best = FindFreePlace(at, size, Obstacles, HorizontalScale, _targetOffset == null ? 1 : MoveMargin);
        if (_targetOffset is { } enough && ComputeCost(best, size, Obstacles) >= covered - Tolerance)
            return enough;
        if (_offset is { } from && CrossesHero(at + from, best, size)) _offset = best - at;
        return best - at;
    }

    /// <summary>Words that have a place of their own stand there in this frame. Others make way for them.</summary>
    /// <param name="middle">In units from the middle of the screen.</param>
    public void Reserve(Vector2 middle, Vector2 size) => (_reservedArea, _reservedFrame) = ((middle, size / 2), GameTime.Frame);

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);

    protected override void OnLateUpdate()
    {
        if (Background == null)
            return;
        var home = _ownPosition ??= Transform.LocalPosition;
        Transform.LocalPosition = home + new Vector3(UpdateOffset(new(home.X, home.Y - Background.height / 2f), new(Background.width, Background.height)), 0);
    }

    private static float ComputeCost(Vector2 place, Vector2 size, List<(Vector2 Middle, Vector2 Reach, float Worth)> seen, float spare = 1)
    {
        var sum = 0f;
        var half = new Vector2(size.X / 2, 0);
        foreach (var (middle, reach, worth) in seen)
            sum += worth * Math.Max(0, 1 - ((Vector2.Clamp(middle, place - half,
                place + half with { Y = size.Y }) - middle) / (reach * spare)).Length());
        return sum;
    }

    /// <summary>Words that slid there would go over the hero: they are there at once instead.</summary>
    private static bool CrossesHero(Vector2 from, Vector2 to, Vector2 size)
    {
        var most = ComputeCost(from, size, Obstacles) + HeroCost / 2;
        for (var part = 0.1f; part < 1; part += 0.1f)
            if (ComputeCost(Vector2.Lerp(from, to, part), size, Obstacles) > most) return true;
        return false;
    }

    /// <summary>The one that his quest wants lit: it catches just when he is told that he is done.</summary>
    private static GSprite? FindQuestLamp() =>
        Super.GetMainTaskVO() is { TargetType1: GScene.GatheringTask } quest
            ? ObjectsManager.FindSprite(GScene.FirstNpcID + quest.TargetNPC1) : null;

    /// <summary>Finds on the picture what must be seen.</summary>
    /// <param name="withBodies">Hero and foe, too.</param>
    private void CollectObstacles(Camera eye, bool withBodies)
    {
        // Where the fight ends the camera goes back at once to stand behind him, and he comes to the middle: words that took their place before crossed the picture as he did.
        CollectObstacles(eye, withBodies, withBodies ? OpponentShare : null, FollowsLeader(eye) && eye.OpponentSphere.Radius <= 0
            ? ToScreenUnits(eye, eye.Subject!.Value) : default);
        if (withBodies && Priority == LabelPriority.Hint && FindQuestLamp() is { } lamp && PlayerCamera.GetBodySphere(lamp) is (var flame, var wide))
            AddObstacle(eye, flame, OpponentShare * wide, BossCost);
        foreach (var other in All)
            if (other.Priority > Priority && other._reservedFrame >= GameTime.Frame - 1) Obstacles.Add((other._reservedArea.Middle, other._reservedArea.Reach, LabelCost));
    }

    /// <param name="foe">How much of him stays free, as a part of the circle around him.</param>
    /// <param name="step">How far the picture is about to go.</param>
    private protected static void CollectObstacles(Camera eye, bool withHero, Vector2? foe, Vector2 step = default)
    {
        Obstacles.Clear();
        var isFollowed = FollowsLeader(eye);
        if (isFollowed)
            _lastHeroPosition = Global.Data.GameScene?.Leader is { CurrTrans: { } place } leader
                ? (eye, ToScreenUnits(eye, place.Position + Vector3.UnitY * Nameplates.GetHeight(leader)) - step, ToScreenUnits(eye, place.Position) - step)
                : null;
        if (withHero && _lastHeroPosition is var (seenBy, head, feet) && seenBy == eye)
        {
            Obstacles.Add((head + new Vector2(0, HeroNameSize.Y / 3), HeroNameSize, HeroCost));
            Obstacles.Add(((head + feet) / 2, HeroBodyShare * Vector2.Distance(head, feet), HeroCost));
        }
        foreach (var (middle, radius) in eye.KeptVisible) AddObstacle(eye, middle, new Vector2(1, -eye.Transform.Forward.Y) * radius, 1);
        if (foe is { } part && isFollowed && eye.OpponentSphere is (var body, > 0 and var reach))
            AddObstacle(eye, body, part * reach, Global.Data.GameScene?.Targets.Opponent is { IsEliteOrBoss: true } ? BossCost : CommonEnemyCost);
    }

    private protected static bool FollowsLeader(Camera eye) => eye is { Subject: not null, CloseUpTarget: null };

    private static void AddObstacle(Camera eye, Vector3 middle, Vector2 reach, float worth)
    {
        var at = ToScreenUnits(eye, middle);
        var beside = ToScreenUnits(eye, middle + Vector3.Transform(Vector3.UnitX, eye.Transform.Rotation));
        Obstacles.Add((at, reach * (beside.X - at.X), worth));
    }

    private static Vector2 ToScreenUnits(Camera eye, Vector3 there) => eye.WorldToScreen(there) is var pixel
        ? (new Vector2(pixel.X, pixel.Y) - new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2) / BatchesUtil.PixelsPerUnit : default;
}
