using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Does what the masters of the realm order by a line of chat that begins with "-". Who they are its start decides alone.</summary>
internal sealed class MasterDesk(WorldDesk world, Crowd crowd, Life life)
{
    public const char Sign = '-';

    /// <summary>Who answers masters: nobody that anyone can meet.</summary>
    private const int Clerk = -2;

    private const string ValuesMark = "角色属性信息详表";

    private const int MostMonsters = 100, HighestLevel = 100, MostThings = 99_999, MostMoney = 1_000_000_000;

    /// <returns>False when there is no such order.</returns>
    public bool Obey(Hero master, string line)
    {
        var words = line[1..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
            return false;
        var numbers = Array.ConvertAll(words, static word => int.TryParse(word, out var number) ? number : 0);
        switch (words[0], words.Length)
        {
            case ("moveto", 4) when life.FindGround(numbers[1]) is { Land: var land }:
                var place = Place.Middle(Math.Clamp(numbers[2], 0, land.Size - 1), Math.Clamp(numbers[3], 0, land.Size - 1));
                if (land == master.Ground.Land) world.Carry(master, place);
                else world.Travel(master, new Journey(land, place, master.Direction));
                return true;
            case ("summon", 3) when life.Atlas.Kinds.TryGetValue(numbers[1], out var kind):
                for (var i = 0; i < Math.Min(numbers[2], MostMonsters); i++)
                    life.Settle(kind, master.Ground, new Spawn(kind.ID, master.At(life.Now), 0, 300));
                return true;
            case ("recover", 2) when Find(words[1]) is { } hero:
                life.Fights.Revive(hero, onTheSpot: true);
                hero.Life = hero.MaxLife;
                hero.TellLife();
                return true;
            case ("additem", >= 4) when Find(words[1]) is { } hero && numbers[3] > 0:
                var pile = new Pile(numbers[2], Math.Min(numbers[3], MostThings), 1);
                if (hero.Bag.HasRoomFor([pile])) hero.Bag.Add(pile);
                return true;
            case ("addexp", 3) when Find(words[1]) is { } hero && numbers[2] > 0:
                life.Fights.Gain(hero, numbers[2]);
                return true;
            case ("setlev", 3) when Find(words[1]) is { } hero && numbers[2] > 0:
                life.Fights.SetLevel(hero, Math.Min(numbers[2], HighestLevel));
                return true;
            case ("showprops", 2) when Find(words[1]) is { } hero:
                master.Visitor.Send(CMD_SPR_CHAT, new SpritChatData { roleID = Clerk, textMsg = string.Join('#', ValuesMark, words[1], hero.DescribeSources()) });
                return true;
            case ("adddj", 3) when Find(words[1]) is { } hero && numbers[2] > 0:
                hero.Bag.Add(new Pile(Thing.Diamonds, Math.Min(numbers[2], MostMoney), 0));
                return true;
            case ("addmoney", 3) when Find(words[1]) is { } hero && numbers[2] > 0:
                hero.Bag.Earn(Math.Min(numbers[2], MostMoney));
                return true;
            default:
                return false;
        }
    }

    private Hero? Find(string name) => crowd.Where(visitor => visitor.Role?.Data.RoleName == name).Select(visitor => world.Find(visitor)).FirstOrDefault(static hero => hero != null);
}
