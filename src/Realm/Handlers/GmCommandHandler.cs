using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Does what the masters of the realm order by a line of chat that begins with "-". Who they are its start decides alone.</summary>
internal sealed class GmCommandHandler(WorldHandler world, WorldSimulation simulation, AccountStore accounts, SessionList sessions, TimeProvider time)
{
    private const char Sign = '-';

    /// <summary>Who answers masters: nobody that anyone can meet.</summary>
    private const int Clerk = -2;

    /// <summary>Everybody reads what follows it.</summary>
    private const string Speech = "say";

    /// <summary>They concern a player's account, whether he is online or not.</summary>
    private const string Ban = "ban", Unban = "unban";

    private const string ValuesMark = "角色属性信息详表";

    private const int MostMonsters = 100, HighestLevel = 100, MostHours = 1_000_000, MostThings = 99_999, MostMoney = 1_000_000_000;

    /// <summary>Each is about the hero who is named first, else about the master himself.</summary>
    private readonly GmCommand[] _orders =
    [
        new("moveto", "MAP X Y", (gameMaster, numbers) =>
        {
            var mapData = simulation.GameData.Maps[numbers[0]];
            var edge = mapData.Size * MapData.CellSize - 1;
            var place = new Position(Math.Clamp(numbers[1], 0, edge), Math.Clamp(numbers[2], 0, edge));
            if (mapData.Code == gameMaster.Map.Data.Code) world.Carry(gameMaster, place);
            else world.Travel(gameMaster, new MapTransfer(mapData, place, gameMaster.Direction, simulation.GameData.FindDungeon(mapData.Code)));
        }),
        new("summon", "MONSTER COUNT", (gameMaster, numbers) =>
        {
            for (var i = 0; i < Math.Min(numbers[1], MostMonsters); i++)
                simulation.SpawnMonster(simulation.GameData.Monsters[numbers[0]], gameMaster.Map, new Spawn(numbers[0], gameMaster.PositionAt(simulation.Now), 0, 300));
        }),
        new("additem", "NAME GOODS COUNT", static (hero, numbers) => hero.Bag.Add(Things(numbers))) { HasRoom = static (hero, numbers) => hero.Bag.HasRoomFor([Things(numbers)]) },
        new("addmoney", "NAME COINS", static (hero, numbers) => hero.Bag.AddCoins(Math.Min(numbers[1], MostMoney))),
        new("adddj", "NAME DIAMONDS", static (hero, numbers) => hero.Bag.Add(new ItemStack(ItemDefinition.Diamonds, Math.Min(numbers[1], MostMoney), 0))),
        new("addexp", "NAME EXPERIENCE", (hero, numbers) => simulation.Leveling.AddExperience(hero, numbers[1])),
        new("setlev", "NAME LEVEL", (hero, numbers) => simulation.Leveling.SetLevel(hero, Math.Min(numbers[1], HighestLevel))),
        new("quest", "NAME QUEST", (hero, numbers) => simulation.Quests.JumpTo(hero, numbers[1])),
        new("recover", "NAME", (hero, _) =>
        {
            Revival.Revive(hero, onTheSpot: true, simulation.Now);
            hero.Life = hero.MaxLife;
            hero.BroadcastLife();
        }),
    ];

    /// <returns>False when the line is no order, only begins like one.</returns>
    public bool Obey(Hero gameMaster, string line)
    {
        if (line is not [Sign, >= 'a' and <= 'z', ..])
            return false;
        var words = line[1..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (line.Trim() == GmProtocol.ListRequest)
            Answer(gameMaster, [GmProtocol.ListMark, .. _orders.Select(static order => $"{order.Name} {order.Needs}"), Ban + " PLAYER HOURS", Unban + " PLAYER", Speech + " WORDS"]);
        else if (words is ["showprops", var name] && Find(name) is { } hero)
            Answer(gameMaster, ValuesMark, name, hero.DescribeStatSources());
        else
            Answer(gameMaster, GmProtocol.AnswerMark, Do(gameMaster, words), line);
        return true;
    }

    /// <returns>What hinders it, as <see cref="GmProtocol"/> tells.</returns>
    private string Do(Hero gameMaster, string[] words)
    {
        if (words is [Speech, _, ..])
        {
            simulation.Announcements.Announce(string.Join(' ', words[1..]));
            return "";
        }
        if (words[0] is Ban or Unban)
            return SetBan(gameMaster, words);
        if (Array.Find(_orders, order => order.Name == words[0]) is not { } order)
            return GmProtocol.Unknown;
        var needs = order.Needs.Split(' ');
        var numbers = Array.ConvertAll(words[1..], static word => int.TryParse(word, out var number) ? number : 0);
        for (var i = 0; i < needs.Length; i++)
            if (i >= numbers.Length || !Fits(needs[i], words[i + 1], numbers[i])) return needs[i];
        var hero = needs[0] == "NAME" ? Find(words[1])! : gameMaster;
        if (!order.HasRoom(hero, numbers))
            return needs[^1];
        order.Do(hero, numbers);
        return "";
    }

    /// <summary>Bans the account that a character belongs to, and disconnects its player; or allows it again.</summary>
    private string SetBan(Hero gameMaster, string[] words)
    {
        if (words.Length < 2 || accounts.FindRole(words[1])?.Account is not { } account || account == gameMaster.Session.Account)
            return "PLAYER";
        var hours = 0;
        if (words[0] == Ban && (words.Length < 3 || !int.TryParse(words[2], out hours) || hours <= 0))
            return "HOURS";
        account.BannedUntil = hours == 0 ? null : time.GetUtcNow() + TimeSpan.FromHours(Math.Min(hours, MostHours));
        accounts.Change(account);
        if (hours > 0) sessions.Find(account)?.Close();
        return "";
    }

    private bool Fits(string need, string word, int number) => need switch
    {
        "NAME" => Find(word) != null,
        "MAP" => simulation.GameData.Maps.ContainsKey(number),
        "MONSTER" => simulation.GameData.Monsters.ContainsKey(number),
        "GOODS" => simulation.GameData.Items.ContainsKey(number),
        "QUEST" => simulation.GameData.Quests.ContainsKey(number),
        "X" or "Y" => true,
        _ => number > 0,
    };

    private static ItemStack Things(int[] numbers) => new(numbers[1], Math.Min(numbers[2], MostThings), 1);

    private static void Answer(Hero gameMaster, params string[] parts) =>
        gameMaster.Session.Send(CMD_SPR_CHAT, new SpritChatData { roleID = Clerk, textMsg = string.Join('#', parts) });

    private Hero? Find(string name) => world.Find(hero => hero.Data.RoleName == name);

    /// <param name="Needs">A word for each that follows the name.</param>
    private sealed record GmCommand(string Name, string Needs, Action<Hero, int[]> Do)
    {
        public Func<Hero, int[], bool> HasRoom { get; init; } = static (_, _) => true;
    }
}
