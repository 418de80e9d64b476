using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Executes GM commands: chat messages that begin with "-". Only the server's options decide who is a game master.</summary>
internal sealed class GmCommandHandler(WorldHandler world, WorldSimulation simulation, AccountStore accounts, SessionList sessions,
    TimeProvider time)
{
    private const char CommandPrefix = '-';

    /// <summary>Sender of the answers. No player has this ID.</summary>
    private const int ServerSenderID = -2;

    /// <summary>Announces the text after it to all players.</summary>
    private const string SayCommand = "say";

    /// <summary>These commands apply to the account of a player, who may be offline.</summary>
    private const string BanCommand = "ban", UnbanCommand = "unban";

    /// <summary>First part of the answer to "showprops", by which clients recognize it.</summary>
    private const string StatsMark = "角色属性信息详表";

    private const int MaxMonsters = 100, MaxLevel = 100, MaxItems = 99_999, MaxMoney = 1_000_000_000, MaxBanHours = 1_000_000;

    /// <summary>In cm, around the game master.</summary>
    private const int SummonRadius = 300;

    /// <summary>A command with the parameter NAME applies to that hero, the others to the game master himself.</summary>
    private readonly GmCommand[] _commands =
    [
        new("moveto", "MAP X Y", (gameMaster, numbers) => MoveTo(world, simulation, gameMaster, numbers)),
        new("summon", "MONSTER COUNT", (gameMaster, numbers) =>
        {
            var spawn = new Spawn(numbers[0], gameMaster.PositionAt(simulation.Now), 0, SummonRadius);
            for (var i = 0; i < Math.Min(numbers[1], MaxMonsters); i++)
                simulation.SpawnMonster(simulation.GameData.Monsters[numbers[0]], gameMaster.Map, spawn);
        }),
        new("additem", "NAME GOODS COUNT", static (hero, numbers) => hero.Bag.Add(ParseStack(numbers)))
        {
            HasRoom = static (hero, numbers) => hero.Bag.HasRoomFor([ParseStack(numbers)]),
        },
        new("addmoney", "NAME COINS", static (hero, numbers) => hero.Bag.AddCoins(Math.Min(numbers[1], MaxMoney))),
        new("adddj", "NAME DIAMONDS",
            static (hero, numbers) => hero.Bag.Add(new ItemStack(ItemDefinition.Diamonds, Math.Min(numbers[1], MaxMoney), 0))),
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

    /// <summary>Executes a chat message if it is a command, and sends the result.</summary>
    /// <returns>False if the message is no command.</returns>
    public bool TryExecute(Hero gameMaster, string message)
    {
        if (message is not [CommandPrefix, >= 'a' and <= 'z', ..])
            return false;
        var words = message[1..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (message.Trim() == GmProtocol.ListRequest)
            Reply(gameMaster, [GmProtocol.ListMark, .. _commands.Select(static command => $"{command.Name} {command.Parameters}"),
                $"{BanCommand} PLAYER HOURS", $"{UnbanCommand} PLAYER", $"{SayCommand} WORDS"]);
        else if (words is ["showprops", var name] && FindHero(name) is { } hero)
            Reply(gameMaster, StatsMark, name, hero.DescribeStatSources());
        else
            Reply(gameMaster, GmProtocol.AnswerMark, Execute(gameMaster, words), message);
        return true;
    }

    /// <returns>Empty on success, else the second part of the answer as described at <see cref="GmProtocol.AnswerMark"/>.</returns>
    private string Execute(Hero gameMaster, string[] words)
    {
        if (words is [SayCommand, _, ..])
        {
            simulation.Announcements.Announce(string.Join(' ', words[1..]));
            return "";
        }
        if (words[0] is BanCommand or UnbanCommand)
            return SetBan(gameMaster, words);
        if (Array.Find(_commands, command => command.Name == words[0]) is not { } command)
            return GmProtocol.Unknown;
        var parameters = command.Parameters.Split(' ');
        var numbers = Array.ConvertAll(words[1..], static word => int.TryParse(word, out var number) ? number : 0);
        for (var i = 0; i < parameters.Length; i++)
            if (i >= numbers.Length || !IsValid(parameters[i], words[i + 1], numbers[i])) return parameters[i];
        var hero = parameters[0] == "NAME" ? FindHero(words[1])! : gameMaster;
        if (!command.HasRoom(hero, numbers))
            return hero.Bag.IsFull ? GmProtocol.BagFull : parameters[^1];
        command.Run(hero, numbers);
        return "";
    }

    /// <summary>Bans the account of a character and disconnects its player, or ends a ban.</summary>
    /// <returns>Empty on success, else the name of the invalid parameter.</returns>
    private string SetBan(Hero gameMaster, string[] words)
    {
        if (words.Length < 2 || accounts.FindRole(words[1])?.Account is not { } account || account == gameMaster.Session.Account)
            return "PLAYER";
        var isBan = words[0] == BanCommand;
        var hours = 0;
        if (isBan && (words.Length < 3 || !int.TryParse(words[2], out hours) || hours <= 0))
            return "HOURS";
        account.BannedUntil = isBan ? time.GetUtcNow() + TimeSpan.FromHours(Math.Min(hours, MaxBanHours)) : null;
        accounts.MarkChanged(account);
        if (isBan) sessions.Find(account)?.Close();
        return "";
    }

    private bool IsValid(string parameter, string word, int number) => parameter switch
    {
        "NAME" => FindHero(word) != null,
        "MAP" => simulation.GameData.Maps.ContainsKey(number),
        "MONSTER" => simulation.GameData.Monsters.ContainsKey(number),
        "GOODS" => simulation.GameData.Items.ContainsKey(number),
        "QUEST" => simulation.GameData.Quests.ContainsKey(number),
        "X" or "Y" => true,
        _ => number > 0,
    };

    private static void MoveTo(WorldHandler world, WorldSimulation simulation, Hero gameMaster, int[] numbers)
    {
        var mapData = simulation.GameData.Maps[numbers[0]];
        var edge = mapData.Size * MapData.CellSize - 1;
        var position = new Position(Math.Clamp(numbers[1], 0, edge), Math.Clamp(numbers[2], 0, edge));
        if (mapData.Code == gameMaster.Map.Data.Code)
        {
            world.Teleport(gameMaster, position);
            return;
        }
        var dungeon = simulation.GameData.FindDungeon(mapData.Code);
        world.Travel(gameMaster, new MapTransfer(mapData, position, gameMaster.Direction, dungeon));
    }

    /// <summary>Returns the items for the parameters NAME GOODS COUNT.</summary>
    private static ItemStack ParseStack(int[] numbers) => new(numbers[1], Math.Min(numbers[2], MaxItems), 1);

    private static void Reply(Hero gameMaster, params string[] parts) =>
        gameMaster.Session.Send(CMD_SPR_CHAT, new SpritChatData { roleID = ServerSenderID, textMsg = string.Join('#', parts) });

    private Hero? FindHero(string name) => world.Find(hero => hero.Data.RoleName == name);

    /// <param name="Parameters">Names of the parameters, separated by spaces. <see cref="IsValid"/> checks them.</param>
    private sealed record GmCommand(string Name, string Parameters, Action<Hero, int[]> Run)
    {
        /// <summary>Whether the hero has room for the items of the command.</summary>
        public Func<Hero, int[], bool> HasRoom { get; init; } = static (_, _) => true;
    }
}
