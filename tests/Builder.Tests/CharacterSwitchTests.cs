using System.Collections;
using System.Reflection;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Teams;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>A new character must not inherit any state of the character that was played before.</summary>
public sealed class CharacterSwitchTests
{
    private const int Warrior = 0, Leather = 4003, Horse = 6002, DownTheWell = 1025;

    public CharacterSwitchTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    /// <summary>If the test fails with the name of a field, move the field to <see cref="Global.Data"/> or store its value as
    /// <see cref="PerRole{T}"/>.</summary>
    [Fact]
    public void New_character_inherits_no_state_of_the_last_one()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        // Another character was played before both, so that the clock and the tables are loaded in both states.
        var firstState = StartHero();
        PlayHero(bot);
        var oldState = CaptureState();
        var newState = StartHero();
        var leftovers = newState.Where(field => field.Value == oldState.GetValueOrDefault(field.Key)
            && field.Value != firstState.GetValueOrDefault(field.Key, field.Value)).ToList();
        Assert.True(leftovers.Count == 0, string.Join('\n', leftovers));
        Assert.Empty(bot.Problems);

        Dictionary<string, string> StartHero()
        {
            bot.StartNewHero(Warrior);
            WaitFor(bot, 3);
            return CaptureState();
        }
    }

    /// <summary>The hero gets levels, items and quests, joins a team and opens some windows. Then the bot plays for a minute.</summary>
    private static void PlayHero(StoryBot bot)
    {
        using var friend = new TestPlayer(bot.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var id = friend.EnterWithNewRole("Bert").RoleID;
        var name = Global.Data.RoleName;
        foreach (var command in new[] { $"setlev {name} 12", $"addmoney {name} 5000", $"additem {name} {Leather} 8",
            $"additem {name} {Horse} 1", $"quest {name} {DownTheWell}" })
        {
            StoryBot.SendGmCommand("-" + command);
            WaitFor(bot, 2);
        }
        TeamState.SendOnce(TeamCmds.Invite, id);
        friend.Client.Wait((int)CMD_SPR_TEAM);
        friend.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        bot.PlayUntil(static () => TeamState.Team?.TeamRoles?.Count == 2, "the team");
        foreach (var window in new[] { UIDefine.eBackPack, UIDefine.eCharactor, UIDefine.eSkillPart, UIDefine.eTaskPart,
            UIDefine.eHeChengPart,
            UIDefine.eTeamPart, UIDefine.eChatBox, UIDefine.eSevenDayActivity, UIDefine.SvXunZhang, UIDefine.eSystemSettingPart })
        {
            UIManager.Instance.OpenUI(window);
            WaitFor(bot, 1);
            UIManager.Close(window);
        }
        bot.Play(60);
    }

    private static void WaitFor(StoryBot bot, double seconds)
    {
        for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
    }

    /// <summary>Returns the booleans, enums and texts in all static fields of the game and in the objects that they refer to. In the data
    /// of the hero and in scripts it also returns whole numbers and whether an object exists. Elsewhere those belong to tables, caches and
    /// counters.</summary>
    private static Dictionary<string, string> CaptureState()
    {
        const int MaxDepth = 5;
        const BindingFlags OwnFields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var state = new Dictionary<string, string>();
        var visited = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var scripts = typeof(Hotfix.Main.MainGame).Assembly;
        foreach (var type in typeof(Global).Assembly.GetTypes().Concat(scripts.GetTypes())
            .Where(static type => !type.ContainsGenericParameters && !type.Name.StartsWith('<')))
            foreach (var field in type.GetFields(BindingFlags.Static | OwnFields))
                if (!field.IsLiteral) Capture(field.GetValue(null), $"{type.Name}.{field.Name}", type.Assembly == scripts, 0);
        return state;

        void Capture(object? value, string name, bool isHeroState, int depth)
        {
            isHeroState |= value is GData or SuperData;
            if (value is bool or string or Enum || isHeroState && value is null or int) state[name] = $"{value}";
            if (value is null or string or Delegate || depth > MaxDepth || value.GetType() is var type
                && (type.IsPrimitive || type.IsEnum || IsIgnored(type))
                || !type.IsValueType && !visited.Add(value))
                return;
            if (isHeroState) state[name] = type.Name;
            if (type.Namespace?.StartsWith("System") != false && value is IEnumerable all)
            {
                var elements = all.Cast<object?>().ToList();
                if (isHeroState || elements is [{ } first, ..] && first.GetType().Assembly == typeof(GoodsData).Assembly)
                    state[name + ".Count"] = $"{elements.Count}";
                if (value is not IDictionary map)
                    map = elements.Index().ToDictionary(static element => element.Index, static element => element.Item);
                foreach (DictionaryEntry element in map) Capture(element.Value, $"{name}[{element.Key}]", isHeroState, depth + 1);
                return;
            }
            for (var at = type; at != null; at = at.BaseType)
                foreach (var field in at.GetFields(BindingFlags.Instance | OwnFields))
                    Capture(field.GetValue(value), $"{name}.{field.Name}", isHeroState, depth + 1);
        }

        // Types without state of the hero: graphics and their caches, maps with their sprites, the log, tables, values that reset
        // themselves, and timers, because all timers of the process share a queue.
        static bool IsIgnored(Type type) => type.Assembly == typeof(World).Assembly || typeof(EngineObject).IsAssignableFrom(type)
            || type == typeof(QdObjectPool) || type == typeof(CachedRes) || type == typeof(GScene) || type == typeof(GSprite)
            || type == typeof(Point) || type == typeof(ErrorLog) || type == typeof(Timer)
            || type.IsGenericType && type.GetGenericTypeDefinition() is var kind
            && (kind == typeof(PerRole<>) || kind == typeof(Table<>) || kind == typeof(Table<,>));
    }
}
