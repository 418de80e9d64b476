using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A role that somebody plays now.</summary>
internal sealed class Hero(Visitor visitor, Role role, Ground ground, Place place) : Actor(role.Data.RoleID, ground, place)
{
    public Visitor Visitor => visitor;

    public RoleData Data => role.Data;

    /// <summary>Writes the place where it stands into what is saved.</summary>
    public void Save(TimeSpan now)
    {
        var at = Ground.Land.NearestFree(At(now));
        (Data.MapCode, Data.PosX, Data.PosY, Data.RoleDirection) = (Ground.Land.Code, at.X, at.Y, Direction);
    }

    public override void Show(Visitor watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_OTHER_ROLE, new RoleDataMini
        {
            RoleID = ID,
            RoleName = Data.RoleName,
            RoleSex = Data.RoleSex,
            Occupation = Data.Occupation,
            Level = Data.Level,
            MapCode = Ground.Land.Code,
            PosX = at.X,
            PosY = at.Y,
            RoleDirection = Direction,
            LifeV = Data.LifeV,
            MaxLifeV = Data.MaxLifeV,
            MagicV = Data.MagicV,
            MaxMagicV = Data.MaxMagicV,
            ZoneID = Data.ZoneID,
            RoleOtherCommonUseIntPamams = Data.RoleCommonUseIntPamams,
            GoodsIDList = Data.GoodsDataList?.Where(static item => item.Using > 0)
                .Select(static item => new ShowGoodsInfo { GoodsID = item.GoodsID, StarNum = item.Forge_level }).ToList(),
            ChangeLifeCount = Data.ChangeLifeCount,
        });
        if (IsWalking(now))
            watcher.Send(CMD_SPR_MOVE, WayToSend());
    }

    /// <summary>Its way as others see it.</summary>
    public SpriteNotifyOtherMoveData WayToSend() => new()
    {
        roleID = ID,
        action = 2,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        pathString = [.. Way.ToArray().SelectMany(static cell => new[] { cell.X, cell.Y })],
        moveCost = 1000,
    };
}
