using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Turns the wheel of luck for coins. What is won lies in the bag at once; the client tells of it when its wheel stands.</summary>
internal sealed class WheelHandler(WorldHandler world, WorldSimulation simulation)
{
    public void Register(CommandDispatcher commands) => commands.Add(CMD_SPR_XINGYUNCHOUJIANG, SessionState.InWorld, (session, _) =>
    {
        if (world.Find(session) is { } hero) session.Send(CMD_SPR_XINGYUNCHOUJIANG, $"{Spin(hero, out var place)}:{place}");
    });

    /// <param name="place">Where the wheel stops, from 0.</param>
    private int Spin(Hero hero, out int place)
    {
        var prizes = simulation.GameData.Prizes;
        place = 0;
        if (prizes.Count == 0)
            return StdErrors.Denied;
        if (!hero.HasFeature(Feature.PrizeWheel))
            return StdErrors.LevelTooLow;
        // Whoever has no room for one prize turns for none: else he would learn what he misses.
        if (!prizes.TrueForAll(prize => hero.Bag.HasRoomFor([prize.Item])))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins(simulation.GameData.WheelPrice))
            return StdErrors.NotEnoughCoins;
        for (var drawn = simulation.Random.Next(prizes.Sum(static prize => prize.Weight)); drawn >= prizes[place].Weight; place++) drawn -= prizes[place].Weight;
        hero.Bag.Add(prizes[place].Item, isNotified: false);
        return 0;
    }
}
