using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A monster. While somebody sees it, it strolls about its home.</summary>
internal sealed class Beast(int id, Kind kind, Ground ground, Spawn home, Place place) : Actor(id, ground, place)
{
    private const int StrollingSpeed = 150;

    private TimeSpan rest;

    public Kind Kind => kind;

    public int Life { get; set; } = kind.MaxLife;

    public void Step(Random chance, TimeSpan now)
    {
        if (now < rest || IsWalking(now))
            return;
        rest = now + TimeSpan.FromSeconds(2 + chance.NextDouble() * 6);
        var at = At(now);
        var (x, y) = at.Cell;
        var (toX, toY) = (x + chance.Next(-3, 4), y + chance.Next(-3, 4));
        if ((toX, toY) == (x, y) || Place.Middle(toX, toY).To(home.At) > home.Radius || !Ground.Land.IsWay((x, y), (toX, toY)))
            return;
        Walk(at, [(toX, toY)], StrollingSpeed, now);
        Ground.Tell(this, CMD_SPR_MOVE, WayToSend());
    }

    public override void Show(Visitor watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_SYSTEM_MONSTER, new MonsterData
        {
            RoleID = ID,
            PosX = at.X,
            PosY = at.Y,
            RoleDirection = Direction,
            LifeV = Life,
            MaxLifeV = kind.MaxLife,
            ExtensionID = kind.ID,
            MoveSpeed = 1000,
        });
        if (IsWalking(now))
            watcher.Send(CMD_SPR_MOVE, WayToSend());
    }

    private SpriteNotifyOtherMoveData WayToSend() => new()
    {
        roleID = ID,
        action = 1,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        moveCost = Speed * 1000 / 600,
    };
}
