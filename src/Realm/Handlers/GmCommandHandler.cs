using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Does what the masters of the realm order by a line of chat that begins with "-". Who they are its start decides alone.</summary>
internal sealed class GmCommandHandler(WorldHandler world, WorldSimulation simulation)
{
    private const char CommandPrefix = '-';

    /// <summary>Who answers masters: nobody that anyone can meet.</summary>
    private const int ServerSenderID = -2;

    /// <summary>Everybody reads what follows it.</summary>
    private const string SayCommand = "say";

    private const string StatsMark = "角色属性信息详表";

    private const int MaxMonsters = 100, MaxLevel = 100, MaxItems = 99_999, MaxMoney = 1_000_000_000;

    /// <summary>Each is about the hero who is named first, else about the master himself.</summary>
    private readonly GmCommand[] _commands =
    [
        new("moveto", "MAP X Y", (gameMaster, numbers) =>
        {
            var mapData = simulation.GameData.Maps[numbers[0]];
            var edge = mapData.Size * MapData.CellSize - 1;
            var place = new Position(Math.Clamp(numbers[1], 0, edge), Math.Clamp(numbers[2], 0, edge));
            if (mapData.Code == gameMaster.Map.Data.Code) world.Teleport(gameMaster, place);
            else world.Travel(gameMaster, new MapTransfer(mapData, place, gameMaster.Direction, simulation.GameData.FindDungeon(mapData.Code)));
        }),
        new("summon", "MONSTER COUNT", (gameMaster, numbers) =>
        {
            for (var i = 0; i < Math.Min(numbers[1], MaxMonsters); i++)
                simulation.SpawnMonster(simulation.GameData.Monsters[numbers[0]], gameMaster.Map, new Spawn(numbers[0], gameMaster.PositionAt(simulation.Now), 0, 300));
        }),
        new("additem", "NAME GOODS COUNT", static (hero, numbers) => hero.Bag.Add(ParseStack(numbers))) { HasRoom = static (hero, numbers) => hero.Bag.HasRoomFor([ParseStack(numbers)]) },
        new("addmoney", "NAME COINS", static (hero, numbers) => hero.Bag.AddCoins(Math.Min(numbers[1], MaxMoney))),
        new("adddj", "NAME DIAMONDS", static (hero, numbers) => hero.Bag.Add(new ItemStack(ItemDefinition.Diamonds, Math.Min(numbers[1], MaxMoney), 0))),
        new("addexp", "NAME EXPERIENCE", (hero, numbers) => simulation.Leveling.AddExperience(hero, numbers[1])),
        new("setlev", "NAME LEVEL", (hero, numbers) => simulation.Leveling.SetLevel(hero, Math.Min(numbers[1], MaxLevel))),
        new("quest", "NAME QUEST", (hero, numbers) => simulation.Quests.JumpTo(hero, numbers[1])),
        new("recover", "NAME", (hero, _) =>
        {
            Revival.Revive(hero, onTheSpot: true, simulation.Now);
            hero.Life = hero.MaxLife;
            hero.BroadcastLife();
        }),
    ];

    /// <returns>False when the line is no order, only begins like one.</returns>
    public bool TryExecute(Hero gameMaster, string line)
    {
        if (line is not [CommandPrefix, >= 'a' and <= 'z', ..])
            return false;
        var words = line[1..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (line.Trim() == GmProtocol.ListRequest)
            Reply(gameMaster, [GmProtocol.ListMark, .. _commands.Select(static order => $"{order.Name} {order.Parameters}"), SayCommand + " WORDS"]);
        else if (words is ["showprops", var name] && Find(name) is { } hero)
            Reply(gameMaster, StatsMark, name, hero.DescribeStatSources());
        else
            Reply(gameMaster, GmProtocol.AnswerMark, Execute(gameMaster, words), line);
        return true;
    }

    /// <returns>What hinders it, as <see cref="GmProtocol"/> tells.</returns>
    private string Execute(Hero gameMaster, string[] words)
    {
        if (words is [SayCommand, _, ..])
        {
            simulation.Announcements.Announce(string.Join(' ', words[1..]));
            return "";
        }
        if (Array.Find(_commands, order => order.Name == words[0]) is not { } order)
            return GmProtocol.Unknown;
        var needs = order.Parameters.Split(' ');
        var numbers = Array.ConvertAll(words[1..], static word => int.TryParse(word, out var number) ? number : 0);
        for (var i = 0; i < needs.Length; i++)
            if (i >= numbers.Length || !IsValid(needs[i], words[i + 1], numbers[i])) return needs[i];
        var hero = needs[0] == "NAME" ? Find(words[1])! : gameMaster;
        if (!order.HasRoom(hero, numbers))
            return needs[^1];
        order.Run(hero, numbers);
        return "";
    }

    private bool IsValid(string need, string word, int number) => need switch
    {
        "NAME" => Find(word) != null,
        "MAP" => simulation.GameData.Maps.ContainsKey(number),
        "MONSTER" => simulation.GameData.Monsters.ContainsKey(number),
        "GOODS" => simulation.GameData.Items.ContainsKey(number),
        "QUEST" => simulation.GameData.Quests.ContainsKey(number),
        "X" or "Y" => true,
        _ => number > 0,
    };

    private static ItemStack ParseStack(int[] numbers) => new(numbers[1], Math.Min(numbers[2], MaxItems), 1);

    private static void Reply(Hero gameMaster, params string[] parts) =>
        gameMaster.Session.Send(CMD_SPR_CHAT, new SpritChatData { roleID = ServerSenderID, textMsg = string.Join('#', parts) });

    private Hero? Find(string name) => world.Find(hero => hero.Data.RoleName == name);

    /// <param name="Parameters">A word for each that follows the name.</param>
    private sealed record GmCommand(string Name, string Parameters, Action<Hero, int[]> Run)
    {
        public Func<Hero, int[], bool> HasRoom { get; init; } = static (_, _) => true;
    }
}
