using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Places texts over the scene, as close to their own position as possible. They avoid the player's character, the current
/// opponent, telegraphs, and more important texts. The parent must be at the centre of the screen.</summary>
public class LabelPlacement : Behaviour
{
    /// <summary>Texts with a lower priority avoid those with a higher one.</summary>
    public enum LabelPriority { Values, Hint, Headline, Speech }

    /// <summary>In units: half the size of the character's name.</summary>
    private static readonly Vector2 HeroNameSize = new(80, 28);
    /// <summary>Half the width and height to keep free, as a part of the character's height on the screen.</summary>
    private static readonly Vector2 HeroBodyShare = new(0.33f, 0.5f);

    /// <summary>How much worse it is to cover the character than the centre of a telegraph, which costs 1.</summary>
    private const float HeroCost = 20;
    private const float LabelCost = 10;
    private const float BossCost = 5;

    /// <summary>Cost of covering a common enemy or NPC. New texts avoid them, but a visible text does not move for them, because the cost
    /// is below <see cref="Tolerance"/>.</summary>
    private const float CommonEnemyCost = Tolerance * 0.9f;

    /// <summary>In units: how far to search for a free place.</summary>
    private const float MaxDistance = 800;
    private const float SearchStep = 20;
    /// <summary>In units: moving this far is as bad as covering the centre of a telegraph. Bosses cover their surroundings with telegraphs,
    /// and their texts should stay near them.</summary>
    private const float DistanceCost = 500;

    private const int SearchDirections = 16;

    /// <summary>Texts without an owner prefer to stay centred, so the search covers less distance to the sides than up and down.</summary>
    private const float HorizontalScale = 0.4f;

    /// <summary>The part of the opponent's bounding circle that should stay visible.</summary>
    private static readonly Vector2 OpponentShare = new(0.85f, 0.7f);

    /// <summary>A visible text moves only if that reduces its cost by more than this.</summary>
    private const float Tolerance = 0.3f;

    /// <summary>Factor on the size of obstacles when a text has to move. The extra distance avoids a second move soon after.</summary>
    private const float MoveMargin = 1.5f;

    /// <summary>Seconds in which a new text jumps to its place. Later it slides.</summary>
    private const double AppearTime = 0.25;
    /// <summary>Seconds after which a text counts as read. Until then hints only avoid telegraphs and more important texts, because
    /// characters move across the screen all the time.</summary>
    private const double ReadTime = 3;

    private const float SlideSpeed = 8;

    private static readonly List<LabelPlacement> All = [];
    private protected static readonly List<(Vector2 Middle, Vector2 Reach, float Cost)> Obstacles = [];

    /// <summary>Last screen position of the player's character. While a close-up camera shows another character, texts keep this place
    /// free, because the character reappears there.</summary>
    private static (Camera Camera, Vector2 Head, Vector2 Feet)? _lastHeroPosition;

    public LabelPriority Priority;

    /// <summary>A widget with the size of the text. Without it, other code has to call <see cref="UpdateOffset"/> and move the
    /// text.</summary>
    public UIWidget? Background;

    private Vector3? _ownPosition;

    /// <summary>How far the text should be moved from its own position.</summary>
    private Vector2? _targetOffset;
    private Vector2? _offset;

    /// <summary>Real time when the text appeared, or last had to look for a new place. The reading time counts from then.</summary>
    private double _shownAt;

    private (Vector2 Middle, Vector2 Reach) _reservedArea;
    private int _reservedFrame;

    private bool IsAppearing => GameTime.RealTime < _shownAt + AppearTime;

    /// <summary>Returns the place closest to <paramref name="point"/> where a text covers as little as possible. Places above are
    /// preferred.</summary>
    /// <param name="obstacles">Ellipses: centre and radii in units, and the cost of covering them.</param>
    /// <param name="horizontalScale">Scale of the search distance to the sides.</param>
    /// <param name="obstacleScale">Factor on the size of the obstacles.</param>
    internal static Vector2 FindFreePlace(Vector2 point, Vector2 size, List<(Vector2 Middle, Vector2 Reach, float Cost)> obstacles,
        float horizontalScale = 1, float obstacleScale = 1)
    {
        var from = PlayerCamera.AvoidHud(point, size);
        var best = point;
        var min = float.MaxValue;
        for (var distance = 0f; distance <= MaxDistance && distance / DistanceCost < min; distance += SearchStep)
            for (var i = 0; i < (distance == 0 ? 1 : SearchDirections); i++)
            {
                var (x, y) = MathF.SinCos((i % 2 == 0 ? -i : i + 1) * MathF.PI / SearchDirections);
                var position = PlayerCamera.AvoidHud(from + new Vector2(x * horizontalScale, y) * distance, size);
                if (ComputeCost(position, size, obstacles, obstacleScale) + distance / DistanceCost is var cost && cost < min)
                    (best, min) = (position, cost);
            }
        return best;
    }

    /// <summary>Returns how far a text has to move from its own position now. Call it once per frame.</summary>
    /// <param name="point">Centre of the text's lower edge, in units from the centre of the screen.</param>
    internal Vector2 UpdateOffset(Vector2 point, Vector2 size)
    {
        if (Global.MainCamera.OrNull() is not { } camera)
            return default;
        if (_reservedFrame < GameTime.Frame - 1) (_targetOffset, _offset, _shownAt) = (null, null, GameTime.RealTime);
        var targetOffset = ChooseOffset(camera, point, size);
        _targetOffset = targetOffset;
        _offset = IsAppearing ? targetOffset
            : Vector2.Lerp(targetOffset, _offset ?? targetOffset, MathF.Exp(-SlideSpeed * GameTime.RealDelta));
        _reservedArea = (point + targetOffset + new Vector2(0, size.Y / 2), size / 2);
        _reservedFrame = GameTime.Frame;
        return _offset.Value;
    }

    /// <summary>Chooses the offset of the text. A text that is being read stays where it is, unless it covers too much there.</summary>
    private protected virtual Vector2 ChooseOffset(Camera camera, Vector2 point, Vector2 size)
    {
        var isBeingRead = Priority == LabelPriority.Hint && !IsAppearing && GameTime.RealTime < _shownAt + ReadTime;
        CollectObstacles(camera, !isBeingRead);
        // When the character has died, the text stays above the buttons of the defeat window.
        if (Global.Data.GameScene?.Leader is { VLife: <= 0 })
        {
            Obstacles.Clear();
            _targetOffset = Vector2.Zero;
        }
        // A second line makes the text higher, so it might cover the opponent's frame at the top.
        if (_targetOffset is { } previousOffset) _targetOffset = PlayerCamera.AvoidHud(point + previousOffset, size) - point;
        var covered = _targetOffset is { } old ? ComputeCost(point + old, size, Obstacles) : float.MaxValue;
        if (_targetOffset is { } near && covered <= Tolerance)
            return near;
        if (isBeingRead) CollectObstacles(camera, true);
        if (!IsAppearing) _shownAt = GameTime.RealTime - AppearTime;
        var best = FindFreePlace(point, size, Obstacles, HorizontalScale, _targetOffset == null ? 1 : MoveMargin);
        if (_targetOffset is { } currentOffset && ComputeCost(best, size, Obstacles) >= covered - Tolerance)
            return currentOffset;
        if (_offset is { } from && CrossesHero(point + from, best, size)) _offset = best - point;
        return best - point;
    }

    /// <summary>Reserves a place for a text with a fixed position in this frame, so that other texts avoid it.</summary>
    /// <param name="middle">In units from the centre of the screen.</param>
    public void Reserve(Vector2 middle, Vector2 size) => (_reservedArea, _reservedFrame) = ((middle, size / 2), GameTime.Frame);

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);

    protected override void OnLateUpdate()
    {
        if (Background == null)
            return;
        var home = _ownPosition ??= Transform.LocalPosition;
        var lowerEdge = new Vector2(home.X, home.Y - Background.height / 2f);
        Transform.LocalPosition = home + new Vector3(UpdateOffset(lowerEdge, new(Background.width, Background.height)), 0);
    }

    private static float ComputeCost(Vector2 position, Vector2 size, List<(Vector2 Middle, Vector2 Reach, float Cost)> obstacles,
        float obstacleScale = 1)
    {
        var sum = 0f;
        var half = new Vector2(size.X / 2, 0);
        foreach (var (middle, reach, cost) in obstacles)
        {
            var nearest = Vector2.Clamp(middle, position - half, position + half with { Y = size.Y });
            sum += cost * Math.Max(0, 1 - ((nearest - middle) / (reach * obstacleScale)).Length());
        }
        return sum;
    }

    /// <summary>Whether a text that slides from one place to another would cross the character. It then jumps instead.</summary>
    private static bool CrossesHero(Vector2 from, Vector2 to, Vector2 size)
    {
        var max = ComputeCost(from, size, Obstacles) + HeroCost / 2;
        for (var fraction = 0.1f; fraction < 1; fraction += 0.1f)
            if (ComputeCost(Vector2.Lerp(from, to, fraction), size, Obstacles) > max) return true;
        return false;
    }

    /// <summary>Returns the lamp that the current quest asks to light, or null. Texts must not cover it, because it lights up just when a
    /// text reports success.</summary>
    private static GSprite? FindQuestLamp() =>
        Super.GetMainTaskVO() is { TargetType1: GScene.GatheringTask } quest
            ? ObjectsManager.FindSprite(GScene.FirstNpcID + quest.TargetNPC1) : null;

    /// <summary>Collects everything on the screen that texts should not cover.</summary>
    /// <param name="withBodies">Whether to include the character and the opponent.</param>
    private void CollectObstacles(Camera camera, bool withBodies)
    {
        // After a fight the camera moves back behind the character, and he returns to the centre. Use the position where he will be, or the
        // text would have to move with him.
        var isReturning = FollowsLeader(camera) && camera.OpponentSphere.Radius <= 0;
        var step = isReturning ? ToScreenUnits(camera, camera.Subject!.Value) : default;
        CollectObstacles(camera, withBodies, withBodies ? OpponentShare : null, step);
        if (withBodies && Priority == LabelPriority.Hint && FindQuestLamp() is { } lamp
            && PlayerCamera.GetBodySphere(lamp) is (var flame, var width))
            AddObstacle(camera, flame, OpponentShare * width, BossCost);
        foreach (var other in All)
            if (other.Priority > Priority && other._reservedFrame >= GameTime.Frame - 1)
                Obstacles.Add((other._reservedArea.Middle, other._reservedArea.Reach, LabelCost));
    }

    /// <param name="opponentShare">The part of the opponent's bounding circle to keep free.</param>
    /// <param name="step">How far the image is about to move.</param>
    private protected static void CollectObstacles(Camera camera, bool withHero, Vector2? opponentShare, Vector2 step = default)
    {
        Obstacles.Clear();
        var isFollowed = FollowsLeader(camera);
        if (isFollowed)
            _lastHeroPosition = FindHero(camera, step);
        if (withHero && _lastHeroPosition is var (viewCamera, headPosition, feet) && viewCamera == camera)
        {
            Obstacles.Add((headPosition + new Vector2(0, HeroNameSize.Y / 3), HeroNameSize, HeroCost));
            Obstacles.Add(((headPosition + feet) / 2, HeroBodyShare * Vector2.Distance(headPosition, feet), HeroCost));
        }
        foreach (var (middle, radius) in camera.KeptVisible)
            AddObstacle(camera, middle, new Vector2(1, -camera.Transform.Forward.Y) * radius, 1);
        if (opponentShare is { } part && isFollowed && camera.OpponentSphere is (var body, > 0 and var reach))
        {
            var isBoss = Global.Data.GameScene?.Targets.Opponent is { IsEliteOrBoss: true };
            AddObstacle(camera, body, part * reach, isBoss ? BossCost : CommonEnemyCost);
        }
    }

    private static (Camera Camera, Vector2 Head, Vector2 Feet)? FindHero(Camera camera, Vector2 step)
    {
        if (Global.Data.GameScene?.Leader is not { CurrTrans: { } transform } leader)
            return null;
        var head = transform.Position + Vector3.UnitY * Nameplates.GetHeight(leader);
        return (camera, ToScreenUnits(camera, head) - step, ToScreenUnits(camera, transform.Position) - step);
    }

    private protected static bool FollowsLeader(Camera camera) => camera is { Subject: not null, CloseUpTarget: null };

    private static void AddObstacle(Camera camera, Vector3 middle, Vector2 reach, float cost)
    {
        var point = ToScreenUnits(camera, middle);
        var beside = ToScreenUnits(camera, middle + Vector3.Transform(Vector3.UnitX, camera.Transform.Rotation));
        Obstacles.Add((point, reach * (beside.X - point.X), cost));
    }

    private static Vector2 ToScreenUnits(Camera camera, Vector3 position)
    {
        var pixel = camera.WorldToScreen(position);
        return (new Vector2(pixel.X, pixel.Y) - new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2) / BatchesUtil.PixelsPerUnit;
    }
}
