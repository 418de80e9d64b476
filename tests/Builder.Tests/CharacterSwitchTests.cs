using System.Collections;
using System.Reflection;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Teams;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Whoever has played one hero and makes another finds nothing of the first.</summary>
public sealed class CharacterSwitchTests
{
    private const int Warrior = 0, Leather = 4003, Horse = 6002, DownTheWell = 1025;

    public CharacterSwitchTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    /// <summary>What is named here belongs into <see cref="Global.Data"/>, or is to be kept <see cref="PerRole{T}"/>.</summary>
    [Fact]
    public void Nothing_of_one_hero_is_left_for_the_next()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        // Both who are compared come after somebody else, so the clock and the tables are known to both.
        var fresh = Begin();
        Play(life);
        var played = Kept();
        var next = Begin();
        var left = next.Where(field => field.Value == played.GetValueOrDefault(field.Key) && field.Value != fresh.GetValueOrDefault(field.Key, field.Value)).ToList();
        Assert.True(left.Count == 0, string.Join('\n', left));
        Assert.Empty(life.Problems);

        Dictionary<string, string> Begin()
        {
            life.StartNewHero(Warrior);
            Stay(life, 3);
            return Kept();
        }
    }

    /// <summary>He grows, gets goods and quests, goes with a friend, looks into each window and lives on for a while.</summary>
    private static void Play(StoryBot life)
    {
        using var friend = new TestPlayer(life.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var id = friend.EnterWithNewRole("Bert").RoleID;
        var name = Global.Data.RoleName;
        foreach (var order in new[] { $"setlev {name} 12", $"addmoney {name} 5000", $"additem {name} {Leather} 8", $"additem {name} {Horse} 1", $"quest {name} {DownTheWell}" })
        {
            StoryBot.SendGmCommand("-" + order);
            Stay(life, 2);
        }
        TeamState.SendOnce(TeamCmds.Invite, id);
        friend.Client.Wait((int)CMD_SPR_TEAM);
        friend.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        life.PlayUntil(static () => TeamState.Team?.TeamRoles?.Count == 2, "his friend goes along");
        foreach (var window in new[] { UIDefine.eBackPack, UIDefine.eCharactor, UIDefine.eSkillPart, UIDefine.eTaskPart, UIDefine.eHeChengPart,
            UIDefine.eTeamPart, UIDefine.eChatBox, UIDefine.eSevenDayActivity, UIDefine.SvXunZhang, UIDefine.eSystemSettingPart })
        {
            UIManager.Instance.OpenUI(window);
            Stay(life, 1);
            UIManager.Close(window);
        }
        life.Play(60);
    }

    private static void Stay(StoryBot life, double seconds)
    {
        for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
    }

    /// <summary>All that the game keeps in static fields, and what hangs on them: switches, words and what the server has told. In the record of the hero and in the
    /// scripts also numbers, and whether something is there at all; elsewhere these belong to tables, stores and counters.</summary>
    private static Dictionary<string, string> Kept()
    {
        const int Deepest = 5;
        var kept = new Dictionary<string, string>();
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var scripts = typeof(Hotfix.Main.MainGame).Assembly;
        foreach (var type in typeof(Global).Assembly.GetTypes().Concat(scripts.GetTypes()).Where(static type => !type.ContainsGenericParameters && !type.Name.StartsWith('<')))
            foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!field.IsLiteral) Look(field.GetValue(null), $"{type.Name}.{field.Name}", type.Assembly == scripts, 0);
        return kept;

        void Look(object? value, string name, bool isHis, int depth)
        {
            isHis |= value is GData or SuperData;
            if (value is bool or string or Enum || isHis && value is null or int) kept[name] = $"{value}";
            if (value is null or string or Delegate || depth > Deepest || value.GetType() is var type && (type.IsPrimitive || type.IsEnum || IsElsewhere(type))
                || !type.IsValueType && !seen.Add(value))
                return;
            if (isHis) kept[name] = type.Name;
            if (type.Namespace?.StartsWith("System") != false && value is IEnumerable all)
            {
                var things = all.Cast<object?>().ToList();
                if (isHis || things is [{ } first, ..] && first.GetType().Assembly == typeof(GoodsData).Assembly) kept[name + ".Count"] = $"{things.Count}";
                if (value is not IDictionary map) map = things.Index().ToDictionary(static thing => thing.Index, static thing => thing.Item);
                foreach (DictionaryEntry thing in map) Look(thing.Value, $"{name}[{thing.Key}]", isHis, depth + 1);
                return;
            }
            for (var at = type; at != null; at = at.BaseType)
                foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    Look(field.GetValue(value), $"{name}.{field.Name}", isHis, depth + 1);
        }

        // What is drawn, also what is kept to be drawn again, places with all who stand there, the log, tables, and what begins anew by itself.
        static bool IsElsewhere(Type type) => type.Assembly == typeof(World).Assembly || typeof(EngineObject).IsAssignableFrom(type)
            || type == typeof(QdObjectPool) || type == typeof(CachedRes) || type == typeof(GScene) || type == typeof(GSprite) || type == typeof(Point) || type == typeof(ErrorLog)
            || type.IsGenericType && type.GetGenericTypeDefinition() is var kind && (kind == typeof(PerRole<>) || kind == typeof(Table<>) || kind == typeof(Table<,>));
    }
}
