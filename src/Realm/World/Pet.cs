using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>A pet that collects items for its owner. The owner's client moves the pet, but it must stay near him.</summary>
internal sealed class Pet(Hero owner, int kind, Position position, TimeSpan startTime)
    : ClientControlledActor(FirstID + owner.ID, owner.Map, position, startTime)
{
    /// <summary>In cm/s; fast enough to catch up with a running hero.</summary>
    public const int RunSpeed = 780;

    /// <summary>Between the IDs of heroes and monsters.</summary>
    public const int FirstID = 500_000_000;

    /// <summary>In cm. Allows the pet to fetch loot from the corners of its range, 15 cells from the owner on both axes.</summary>
    private const int MaxDistance = 2200;

    private const int SummonedState = 1;

    public override Hero Controller => owner;

    public override int Level => owner.Level;

    public override int Life { get; set; } = 1;

    public override int MaxLife => 1;

    public override CombatStats Stats => default;

    public bool IsTooFar(TimeSpan now) => PositionAt(now).DistanceTo(owner.PositionAt(now)) > MaxDistance;

    public void ReturnToOwner(TimeSpan now)
    {
        StopAt(PositionBeside(owner, now), owner.Direction, now);
        Map.UpdateViewBlock(this, now);
        var position = PositionAt(now);
        Map.Broadcast(this, CMD_SPR_CHANGEPOS, $"{ID}:{position.X}:{position.Y}:{Direction}:0");
    }

    public static Position PositionBeside(Hero hero, TimeSpan now)
    {
        var heroPosition = hero.PositionAt(now);
        var beside = new Position(heroPosition.X + 150, heroPosition.Y - 100);
        return hero.Map.Data.IsLineWalkable(heroPosition.Cell, beside.Cell) ? beside : heroPosition;
    }

    protected override void SendAppearance(ClientSession session, TimeSpan now)
    {
        var position = PositionAt(now);
        session.Send(CMD_SPR_NEWPET, new PetData
        {
            PetId = ID,
            ExtensionId = kind,
            State = SummonedState,
            X = position.X,
            Y = position.Y,
            Direction = Direction,
            OwnerRoleID = owner.ID,
            MoveSpeed = (double)RunSpeed / NormalSpeed,
        });
    }
}
