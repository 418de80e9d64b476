namespace Dawnmere.Game;

/// <summary>A charge that pushes characters in its way from cell to cell. The server is told of each step of the player's own
/// charge.</summary>
public sealed class PushMagicLogic : Behaviour
{
    private GSprite? _sprite;

    /// <summary>A cell of the path with its centre in cm.</summary>
    public sealed class GridData(Point centre, long notBefore)
    {
        public int x => centre.X;

        public int y => centre.Y;

        /// <summary>Earliest server time for this step.</summary>
        public long checkTime => notBefore;

        /// <summary>Whether the step has been taken.</summary>
        public bool isPass { get; set; }

        internal Point Centre => centre;
    }

    /// <summary>The path, with one additional cell at its end.</summary>
    public List<GridData> roadGridList { get; } = [];

    public RoleData roleData { get; private set; } = new();

    public int SkillId { get; private set; }

    /// <summary>In seconds per cell.</summary>
    public float moveTime { get; private set; }

    /// <param name="seconds">Per cell.</param>
    public void Init(GSprite sprite, RoleData role, int x, int y, float seconds, int skillId)
    {
        _sprite = sprite;
        roleData = role;
        SkillId = skillId;
        moveTime = seconds;
        var here = CentreOf(sprite.Coordinate);
        var now = Global.GetCorrectLocalTime();
        var dx = x - here.X;
        var dy = y - here.Y;
        var cells = Math.Max(Math.Abs(dx), Math.Abs(dy)) / 100;
        var stepX = Math.Abs(dx) < 100 ? 0 : Math.Sign(dx) * 100;
        var stepY = Math.Abs(dy) < 100 ? 0 : Math.Sign(dy) * 100;
        roadGridList.Clear();
        // Pushed characters move on to the next cell, so the path needs one beyond its end.
        for (var i = 0; i <= Math.Min(cells, ScanUtils.MaxDistance) + 1; i++)
            roadGridList.Add(new GridData(new Point(here.X + i * stepX, here.Y + i * stepY), now + (long)(i * seconds * 1000)));
        (sprite.canMove, sprite.PushRoleId) = (false, role.RoleID);
        Enabled = true;
    }

    /// <summary>Leaves the charge's dust effect at its end.</summary>
    public void ZSTuJin()
    {
        if (_sprite != null) ChargeEffect.Detach(_sprite, SkillId);
    }

    protected override void OnUpdate()
    {
        if (_sprite is not { } sprite)
        {
            Enabled = false;
            return;
        }
        var at = roadGridList.FindIndex(static cell => !cell.isPass);
        if (Global.GetCorrectLocalTime() < roadGridList[at].checkTime)
            return;
        roadGridList[at].isPass = true;
        var pushed = new List<GSprite>();
        if (at < roadGridList.Count - 2 && CanGoOn(at, pushed))
        {
            Push(at, pushed);
            sprite.Displace(roadGridList[at + 1].Centre, moveTime);
            return;
        }
        sprite.Coordinate = roadGridList[at].Centre;
        ZSTuJin();
        sprite.Action = GActions.Stand;
        Enabled = false;
    }

    protected override void OnDisabled()
    {
        if (_sprite != null) (_sprite.canMove, _sprite.PushRoleId) = (true, 0);
    }

    private int IndexOf(GSprite sprite) => roadGridList.FindIndex(cell => cell.Centre == CentreOf(sprite.Coordinate));

    private static Point CentreOf(Point position) => GScene.CenterOf(GScene.CellOf(position));

    /// <summary>Whether the charge can continue: there must be a free cell behind the characters ahead, and none of them may have a higher
    /// level or be charging itself.</summary>
    private bool CanGoOn(int at, List<GSprite> pushed)
    {
        for (var i = at + 1; i < roadGridList.Count - 1; i++)
        {
            if (FindCharacterAt(roadGridList[i].Centre) is not { } other)
                return !Global.OnObstruction(roadGridList[i].Centre, Global.CurrentMapData);
            if (other.PushRoleId > 0 || Global.FindRoleDataByID(other.RoleID) is { } role && RankOf(roleData) < RankOf(role))
                return false;
            pushed.Add(other);
        }
        return true;
    }

    /// <summary>Returns the character on a cell. Ignores the charging character itself, and others that are charging.</summary>
    private GSprite? FindCharacterAt(Point centre)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { VLife: > 0, SpriteType: GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Monster }
                && sprite.RoleID != roleData.RoleID
                && (sprite.PushRoleId < 1 || sprite.PushRoleId == roleData.RoleID) && CentreOf(sprite.Coordinate) == centre)
                return sprite;
        return null;
    }

    private static long RankOf(RoleData role) => role.Level + (long)role.ChangeLifeCount * Global.changelifemultiplier;

    private void Push(int at, List<GSprite> others)
    {
        var message = roleData.RoleID == Global.Data.roleData?.RoleID && at + 1 < roadGridList.Count
            ? new SpcPushResult
            {
                roleid = roleData.RoleID,
                toGridX = roadGridList[at + 1].Centre.X / 100,
                toGridY = roadGridList[at + 1].Centre.Y / 100,
                MpcPushedList = others.Count > 0 ? [] : null
            } : null;
        foreach (var other in others)
        {
            if (IndexOf(other) is not (>= 0 and var cell) || cell + 1 >= roadGridList.Count || other.The3DGameObject is not { } body)
                continue;
            var next = roadGridList[cell + 1].Centre;
            if (other.Coordinate != next)
                body.GetOrAddComponent<PushOtherMove>().Init(other, next.X, next.Y, moveTime, roleData.RoleID, false);
            message?.MpcPushedList!.Add(new MpcPushed { roleid = other.RoleID, toGridX = next.X / 100, toGridY = next.Y / 100 });
        }
        if (message != null) GameInstance.Game.SpriteUpdateRolePositon(message);
    }
}
