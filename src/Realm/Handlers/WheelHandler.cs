using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes spin the prize wheel. The prize is in the bag at once, but the client shows it only when its wheel stops.</summary>
internal sealed class WheelHandler(WorldHandler world, WorldSimulation simulation)
{
    public void Register(CommandDispatcher commands) => commands.Add(CMD_SPR_XINGYUNCHOUJIANG, SessionState.InWorld, (session, _) =>
    {
        if (world.Find(session) is not { } hero) return;
        var error = Spin(hero, out var field);
        session.Send(CMD_SPR_XINGYUNCHOUJIANG, $"{error}:{field}");
    });

    /// <param name="field">Receives the field where the wheel stops, beginning with 0.</param>
    /// <returns>0, or the error.</returns>
    private int Spin(Hero hero, out int field)
    {
        var prizes = simulation.GameData.Prizes;
        field = 0;
        if (prizes.Count == 0)
            return StdErrors.Denied;
        if (!hero.HasFeature(Feature.PrizeWheel))
            return StdErrors.LevelTooLow;
        // The hero needs room for every prize, or an error would tell him which one he has missed.
        if (!prizes.TrueForAll(prize => hero.Bag.HasRoomFor([prize.Item])))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins(simulation.GameData.WheelPrice))
            return StdErrors.NotEnoughCoins;
        var roll = simulation.Random.Next(prizes.Sum(static prize => prize.Weight));
        while (roll >= prizes[field].Weight)
        {
            roll -= prizes[field].Weight;
            field++;
        }
        hero.Bag.Add(prizes[field].Item, isNotified: false);
        return 0;
    }
}
