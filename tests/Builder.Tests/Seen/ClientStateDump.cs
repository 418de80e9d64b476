using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Dawnmere.Builder.Tests;

/// <summary>All that a client holds of the others in sight: each field of each being and of its record, what works on it, and what glows on the ground. Nobody has to name a field
/// for it to be looked at.</summary>
public static class ClientStateDump
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public, Hidden = BindingFlags.Instance | BindingFlags.NonPublic;

    /// <summary>The sign that the own hero fights.</summary>
    private const int OnGuard = 1018;

    /// <summary>What flies up where a blow lands is no part of what is.</summary>
    private const string Burst = "chongji";

    /// <summary>How somebody came here is no part of how he is: where he set out, what he did before and with whom, and what has ended.</summary>
    private static readonly HashSet<string> Past =
    [
        "LastAction", "LastActionTicks", "LastAttackTicks", "OrigCoordinate", "Destination", "MoveSpeed",
            "StepSpeed", "PosX", "PosY", "RoleDirection", "EnemyTarget", "LockObject", "CurrentMagic",
        "roleRideStandActionName", "roleRideRunActionName", "FaintStart", "FaintSeconds", "DongJieStart", "DongJieSeconds",
        // A film shows again how a boss was born.
        "RealiveAnimation",
        // Made when somebody asks for it.
        "SkillDataOccDict",
        // Each client reckons from the blows that it sees who stands on guard.
        "FightState", "LastInjuredTicks",
        // While a trick carries it.
        "LockSpriteChangeAction", "LockSpriteChangePosition",
        // For each player another one is his own.
        "BelongsToLeader", "TargetType",
        // Only the first record of a visit tells it.
        "skillTypeCDData", "LoginNum",
        // The dead keep those that they had.
        "LiLianTitleID", "GuanYinTitleID",
        // Told otherwise as well.
        "Coordinate", "Direction", "OldGridX", "OldGridY",
    ];

    private static readonly Dictionary<Type, MemberInfo[]> Members = [];

    /// <summary>Whoever walks is seen a little behind or ahead, in centimetres and degrees. To a foe who is a metre away that is a quarter turn.</summary>
    private static readonly Dictionary<string, int> Slack = new() { ["cx"] = 100, ["cy"] = 100, ["YAngle"] = 90 };

    private static bool IsNear(string one, string other, int slack) =>
        double.TryParse(one, CultureInfo.InvariantCulture, out var mine) && double.TryParse(other, CultureInfo.InvariantCulture, out var his)
        && Math.Abs(slack < 100 ? Math.IEEERemainder(mine - his, 360) : mine - his) <= slack;

    /// <summary>What the two know differently, in words.</summary>
    /// <param name="players">They themselves, each of whom knows more of himself.</param>
    public static IEnumerable<string> Compare(Dictionary<string, string> one, Dictionary<string, string> other, params int[] players)
    {
        foreach (var key in one.Keys.Union(other.Keys))
        {
            var (who, what) = key.Split(": ") is [var being, var member] ? (being, member) : (key, null);
            if (players.Any(player => who.EndsWith($" {player}", StringComparison.Ordinal))
                || what != null && (Past.Contains(what) || !one.ContainsKey(who) || !other.ContainsKey(who)))
                continue;
            var mine = one.GetValueOrDefault(key, "nothing");
            var his = other.GetValueOrDefault(key, "nothing");
            // Whoever comes late reads for a moment longer what a monster is about to do.
            if (mine != his && !(what == "sign" && mine == "nothing") && !(what != null && Slack.TryGetValue(what, out var slack) && IsNear(mine, his, slack)))
                yield return $"{key}: {mine}, and for who came later {his}";
        }
    }

    /// <summary>The player's own hero, but for what comes back with time.</summary>
    public static Dictionary<string, string> TakeOwn()
    {
        var all = new Dictionary<string, string>();
        Add(all, "his hero", Global.Data.GameScene!.Leader!);
        Add(all, "his record", Global.Data.roleData!);
        foreach (var (effect, end) in Glows(Global.Data.GameScene.Leader!)) all[$"his hero: glow {effect}"] = end;
        foreach (var flows in new[] { "his hero: VLife", "his record: LifeV", "his record: MagicV" }) all.Remove(flows);
        return all;
    }

    /// <summary>By who and what.</summary>
    public static Dictionary<string, string> Take()
    {
        var all = new Dictionary<string, string>();
        var scene = Global.Data.GameScene!;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (sprite.SpriteType is GSpriteTypes.Leader || IsCarcass(sprite))
                continue;
            var who = $"{sprite.SpriteType} {sprite.VSName} {sprite.RoleID}";
            Add(all, who, sprite);
            foreach (var (effect, end) in Glows(sprite)) all[$"{who}: glow {effect}"] = end;
            if (sprite.AnnouncedAttack is { } sign && sign.End > GameTime.Time) all[$"{who}: sign"] = $"{sign.Skill.ID}";
            all[$"{who}: DingShenEndTime"] = $"{(sprite.DingShenEndTime > Global.GetCorrectLocalTime() ? sprite.DingShenEndTime : 0)}";
            all[$"{who}: companions"] = $"{sprite.Pet?.RoleID} {sprite.mHorseObject.Exists()}";
        }
        foreach (var (id, role) in Global.Data.OtherRoles)
            if (ObjectsManager.FindSprite(id) != null) Add(all, $"record of {role.RoleName} {id}", role);
        foreach (var (id, monster) in Global.Data.SystemMonsters)
            if (ObjectsManager.FindSprite(id) is { } sprite && !IsCarcass(sprite)) Add(all, $"record of {id}", monster);
        foreach (var (middle, radius) in scene.Telegraphs.Circles) all[$"danger at {middle} of {radius}"] = "is there";
        foreach (var mark in (IDictionary)typeof(GScene).GetField("_sceneActiveDecorations", Hidden)!.GetValue(scene)! is var marks ? marks.Keys : null!)
            if (marks[mark] is { } held && held.GetType().GetProperty("IsOver")!.GetValue(held) is false
                && ((FxResLoader)held.GetType().GetField("_loader", Hidden)!.GetValue(held)!).bundleID is var effect && !effect.Contains(Burst, StringComparison.Ordinal))
                all[$"mark {mark} on the ground, {effect}"] = "is there";
        foreach (var pack in scene.Goods.All) Add(all, $"goods {pack.Name}", pack);
        return all;
    }

    /// <summary>Whoever has seen a monster fall sees it lie there for a moment.</summary>
    private static bool IsCarcass(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, VLife: <= 0 };

    private static void Add(Dictionary<string, string> all, string who, object thing)
    {
        all[who] = "is there";
        if (!Members.TryGetValue(thing.GetType(), out var members))
            Members[thing.GetType()] = members = [.. thing.GetType().GetMembers(Own)
                .Where(static member => member is PropertyInfo { CanRead: true } or FieldInfo && !Past.Contains(member.Name))];
        foreach (var member in members)
            if (Text(Read(member, thing)) is { Length: > 0 } text) all[$"{who}: {member.Name}"] = text;
    }

    /// <summary>But for the rings of whom the player himself has chosen.</summary>
    private static IEnumerable<(object Effect, string End)> Glows(GSprite sprite)
    {
        foreach (DictionaryEntry one in (IDictionary)typeof(StatusEffects).GetField("_active", Hidden)!.GetValue(sprite.StatusEffects)!)
            if (one.Key is not (30 or 31)) yield return (one.Key, $"{one.Value!.GetType().GetField("Expiry")!.GetValue(one.Value)}");
    }

    private static object? Read(MemberInfo member, object thing) => member switch
    {
        PropertyInfo property when property.GetIndexParameters().Length == 0 => property.GetValue(thing),
        FieldInfo field => field.GetValue(thing),
        _ => null,
    };

    /// <summary>Null for what is no plain value, nor a list of such.</summary>
    private static string? Text(object? value) => value switch
    {
        null => null,
        string text => text,
        // They are soon over.
        GActions.Attack or GActions.Injured or GActions.ChuSheng => Text(GActions.Stand),
        // Some ways end with a walk, and pets look alike in both.
        GActions.Run => Text(GActions.Walk),
        float or double => Convert.ToDouble(value, CultureInfo.InvariantCulture).ToString("0.##", CultureInfo.InvariantCulture),
        Enum or System.ValueType and (IConvertible or Point) => Convert.ToString(value, CultureInfo.InvariantCulture),
        IDictionary pairs => string.Join(' ', pairs.Keys.Cast<object>().Select(key => $"{Text(key)}={Text(pairs[key])}").Order()),
        IEnumerable many => string.Join(' ', many.Cast<object?>().Select(Text).Where(static text => text is { Length: > 0 }).Order()),
        BufferData { BufferID: OnGuard } => "",
        BufferData state => State(state.BufferID, state.StartTime, state.BufferSecs, state.BufferVal),
        MonsterBFMini state => State(state.BufferID, state.StartTime, state.BufferSecs, 0),
        GoodsData goods => $"{goods.GoodsID}+{goods.Forge_level}",
        _ => null,
    };

    /// <summary>Nothing when it has ended.</summary>
    private static string State(int id, long start, int seconds, long value) =>
        start + seconds * 1000L > Global.GetCorrectLocalTime() ? $"{id} since {start} for {seconds} with {value}" : "";
}
