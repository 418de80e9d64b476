/*
 * Drives a charge along a row of cells 100 units apart, which Init lays out before it hands the
 * sprite to Carry. OnUpdate advances the sprite and handles each cell once: CanGoOn collects
 * whoever stands ahead, then Push moves them one cell on, or Stop ends the charge. PushRoleId
 * marks the sprite from Init until OnDisabled, and the search for people ahead reads that mark.
 */
namespace Dawnmere.Game;

/// <summary>A charge that pushes whoever stands in its way from cell to cell. The server hears each step of the player's own one.</summary>
public sealed class PushMagicLogic : ForcedMove
{
    private sealed class Cell(Point centre, long checkTime)
    {
        public Point Centre => centre;

        /// <summary>Before that the step is not taken.</summary>
        public long CheckTime => checkTime;

        public bool IsPassed { get; set; }
    }

    private readonly List<Cell> _road = [];
    private RoleData _role = new();
    private int _skill;
    private float _pace;

    /// <param name="seconds">For each cell.</param>
    public void Init(GSprite sprite, RoleData role, int x, int y, float seconds, int skillId)
    {
        (_role, _skill, _pace) = (role, skillId, seconds);
        var (here, now) = (CentreOf(sprite.Coordinate), Global.GetCorrectLocalTime());
        var (dx, dy) = (x - here.X, y - here.Y);
        // With here at (50, 50) and the goal at (350, 50), cells is 3 and stepX 100, so the road
        // gets five centres, x = 50 to 450. At 0.1 seconds a cell, the check times are 0 to 400 ms
        // after now.
        var cells = Math.Max(Math.Abs(dx), Math.Abs(dy)) / 100;
        var (stepX, stepY) = (Math.Abs(dx) < 100 ? 0 : Math.Sign(dx) * 100, Math.Abs(dy) < 100 ? 0 : Math.Sign(dy) * 100);
        _road.Clear();
        // One cell beyond the goal tells where those go who stand there.
        for (var i = 0; i <= cells + 1; i++) _road.Add(new Cell(new Point(here.X + i * stepX, here.Y + i * stepY), now + (long)(i * seconds * 1000)));
        Carry(sprite, new Point(x, y), cells * seconds);
        sprite.PushRoleId = role.RoleID;
    }

    /// <summary>The dust of the charge stays where it ended.</summary>
    public void ZSTuJin()
    {
        if (Sprite != null) ChargeEffect.Leave(Sprite, _skill);
    }

    protected override void OnUpdate()
    {
        if (Sprite is not { } sprite)
        {
            Enabled = false;
            return;
        }
        if (Advance(sprite))
        {
            Stop(sprite);
            return;
        }
        var at = IndexOf(sprite);
        // Off the road the index is -1. IsPassed keeps later updates in the same cell from pushing
        // people again.
        if (at < 0 || _road[at].IsPassed || Global.GetCorrectLocalTime() < _road[at].CheckTime)
            return;
        _road[at].IsPassed = true;
        var pushed = new List<GSprite>();
        if (CanGoOn(at, pushed)) Push(at, pushed);
        else Stop(sprite);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Done here and not in Stop, so that the mark also goes when something else disables the
        // move.
        if (Sprite != null) Sprite.PushRoleId = 0;
    }

    private void Stop(GSprite sprite)
    {
        sprite.Coordinate = CentreOf(sprite.Coordinate);
        ZSTuJin();
        sprite.Action = GActions.Stand;
        Enabled = false;
    }

    private int IndexOf(GSprite sprite) => _road.FindIndex(cell => cell.Centre == CentreOf(sprite.Coordinate));

    /// <summary>Whether behind all who stand ahead there is room. The first free cell decides.</summary>
    private bool CanGoOn(int at, List<GSprite> pushed)
    {
        // The last cell of the road is left out, as it only serves as a place to push to.
        for (var i = at + 1; i < _road.Count - 1; i++)
        {
            if (WhoStandsAt(_road[i].Centre) is not { } other)
                return !Global.OnObstruction(_road[i].Centre, Global.CurrentMapData);
            // Whoever has no role data passes the rank test, and so does a role of equal rank.
            if (other.PushRoleId > 0 || Global.FindRoleDataByID(other.RoleID) is { } role && RankOf(_role) < RankOf(role))
                return false;
            pushed.Add(other);
        }
        return true;
    }

    /// <summary>Whoever is charging himself counts as gone.</summary>
    private GSprite? WhoStandsAt(Point centre)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { VLife: > 0, SpriteType: GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Monster } && sprite.RoleID != _role.RoleID
                && (sprite.PushRoleId < 1 || sprite.PushRoleId == _role.RoleID) && CentreOf(sprite.Coordinate) == centre)
                return sprite;
        return null;
    }

    /// <summary>
    /// The cast comes before the multiplication, so the product is not computed as an int.
    /// </summary>
    private static long RankOf(RoleData role) => role.Level + (long)role.ChangeLifeCount * Global.changelifemultiplier;

    private void Push(int at, List<GSprite> others)
    {
        // The position goes out in cells, so a centre at 350 becomes 3. The list stays null when
        // nobody is pushed.
        var news = _role.RoleID == Global.Data.roleData?.RoleID && at + 1 < _road.Count
            ? new SpcPushResult { roleid = _role.RoleID, toGridX = _road[at + 1].Centre.X / 100, toGridY = _road[at + 1].Centre.Y / 100, MpcPushedList = others.Count > 0 ? [] : null } : null;
        foreach (var other in others)
        {
            // The cell is looked up for each one, so a queue in cells 2 and 3 moves to 3 and 4.
            if (IndexOf(other) is not (>= 0 and var cell) || cell + 1 >= _road.Count || other.The3DGameObject is not { } body)
                continue;
            var next = _road[cell + 1].Centre;
            if (other.Coordinate != next) body.GetOrAddComponent<PushOtherMove>().Init(other, next.X, next.Y, _pace, _role.RoleID, false);
            news?.MpcPushedList!.Add(new MpcPushed { roleid = other.RoleID, toGridX = next.X / 100, toGridY = next.Y / 100 });
        }
        if (news != null) GameInstance.Game.SpriteUpdateRolePositon(news);
    }
}
