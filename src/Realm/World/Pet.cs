using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>Somebody's pet. His client leads it and lets it fetch what is his; far from him it cannot be.</summary>
internal sealed class Pet(Hero master, int kind, Position place, TimeSpan begun) : ClientControlledActor(FirstID + master.ID, master.Ground, place, begun)
{
    /// <summary>Centimetres a second: it has to catch up with those who run.</summary>
    public const int Running = 780;

    /// <summary>Between the numbers of roles and those of monsters.</summary>
    public const int FirstID = 500_000_000;

    private const int Leash = 1500, Summoned = 1;

    public override Hero Player => master;

    public override int Level => master.Level;

    public override int Life { get; set; } = 1;

    public override int MaxLife => 1;

    public override CombatStats Strength => default;

    public bool IsLost(TimeSpan now) => At(now).To(master.At(now)) > Leash;

    /// <summary>Puts it down beside its master.</summary>
    public void Heel(TimeSpan now)
    {
        Stand(Beside(master, now), master.Direction, now);
        Ground.Follow(this, now);
        var at = At(now);
        Ground.TellAll(this, CMD_SPR_CHANGEPOS, $"{ID}:{at.X}:{at.Y}:{Direction}:0");
    }

    public static Position Beside(Hero master, TimeSpan now) =>
        master.At(now) is var at && master.Ground.Land is var land && new Position(at.X + 150, at.Y - 100) is var place && land.IsWay(at.Cell, place.Cell) ? place : at;

    protected override void Describe(ClientSession watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_SPR_NEWPET,
            new PetData { PetId = ID, ExtensionId = kind, State = Summoned, X = at.X, Y = at.Y, Direction = Direction, OwnerRoleID = master.ID, MoveSpeed = Running / 600.0 });
    }
}
