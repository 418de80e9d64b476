using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Dawnmere.Builder.Tests;

/// <summary>Dumps what a client knows about the other sprites in sight: all public fields and properties of each sprite and of its data,
/// its effects, and the telegraphs on the ground. New members are included without a change here.</summary>
public static class ClientStateDump
{
    private const BindingFlags PublicMembers = BindingFlags.Instance | BindingFlags.Public,
        PrivateMembers = BindingFlags.Instance | BindingFlags.NonPublic;

    /// <summary>The buff that shows that the own hero is in combat.</summary>
    private const int CombatStanceBuff = 1018;

    /// <summary>Part of the names of hit effects. They are ignored, because they are over soon.</summary>
    private const string HitEffect = "chongji";

    /// <summary>Members that may differ, because they describe the past: where a movement began, earlier actions and targets, and effects
    /// that have ended.</summary>
    private static readonly HashSet<string> IgnoredMembers =
    [
        "LastAction", "LastActionTicks", "LastAttackTicks", "OrigCoordinate", "Destination", "MoveSpeed",
            "StepSpeed", "PosX", "PosY", "RoleDirection", "EnemyTarget", "LockObject", "CurrentMagic",
        "roleRideStandActionName", "roleRideRunActionName", "FaintStart", "FaintSeconds", "DongJieStart", "DongJieSeconds",
        // The time of birth of a boss. The client changes it when a cutscene shows the birth again.
        "RealiveAnimation",
        // Created on first access.
        "SkillDataOccDict",
        // Each client derives the combat stance from the attacks that it sees.
        "FightState", "LastInjuredTicks",
        // Only set while a special attack moves the sprite.
        "LockSpriteChangeAction", "LockSpriteChangePosition",
        // Different for each observing player.
        "BelongsToLeader", "TargetType",
        // Only sent at the login.
        "skillTypeCDData", "LoginNum",
        // Dead players keep the titles that they had.
        "LiLianTitleID", "GuanYinTitleID",
        // Contained in other members, too.
        "Coordinate", "Direction", "OldGridX", "OldGridY",
    ];

    private static readonly Dictionary<Type, MemberInfo[]> MembersByType = [];

    /// <summary>How much two clients may differ about a moving sprite, in cm and degrees. At a distance of one metre from its enemy, a
    /// monster turns by up to 90 degrees if its position differs by a metre.</summary>
    private static readonly Dictionary<string, int> Tolerances = new() { ["cx"] = 100, ["cy"] = 100, ["YAngle"] = 90 };

    private static bool IsWithinTolerance(string one, string other, int tolerance) =>
        double.TryParse(one, CultureInfo.InvariantCulture, out var firstValue)
            && double.TryParse(other, CultureInfo.InvariantCulture, out var secondValue)
        && Math.Abs(tolerance < 100 ? Math.IEEERemainder(firstValue - secondValue, 360) : firstValue - secondValue) <= tolerance;

    /// <summary>Returns the differences between two dumps as texts.</summary>
    /// <param name="players">The players at the two clients. They are left out, because each client knows more about its own
    /// player.</param>
    public static IEnumerable<string> Compare(Dictionary<string, string> one, Dictionary<string, string> other, params int[] players)
    {
        foreach (var key in one.Keys.Union(other.Keys))
        {
            var (owner, member) = key.Split(": ") is [var keyOwner, var publicMember] ? (keyOwner, publicMember) : (key, null);
            if (players.Any(player => owner.EndsWith($" {player}", StringComparison.Ordinal))
                || member != null && (IgnoredMembers.Contains(member) || !one.ContainsKey(owner) || !other.ContainsKey(owner)))
                continue;
            var firstValue = one.GetValueOrDefault(key, "nothing");
            var secondValue = other.GetValueOrDefault(key, "nothing");
            // The client that arrived later may show an announced attack for a moment longer.
            var isOldAttack = member == "announced attack" && firstValue == "nothing";
            var isClose = member != null && Tolerances.TryGetValue(member, out var tolerance)
                && IsWithinTolerance(firstValue, secondValue, tolerance);
            if (firstValue != secondValue && !isOldAttack && !isClose)
                yield return $"{key}: {firstValue}, but {secondValue} for the client that arrived later";
        }
    }

    /// <summary>Dumps the player's own hero, without life and magic, which regenerate.</summary>
    public static Dictionary<string, string> DumpOwn()
    {
        var state = new Dictionary<string, string>();
        Add(state, "own hero", Global.Data.GameScene!.Leader!);
        Add(state, "own data", Global.Data.roleData!);
        foreach (var (effect, end) in FindEffects(Global.Data.GameScene.Leader!)) state[$"own hero: effect {effect}"] = end;
        foreach (var regenerating in new[] { "own hero: VLife", "own data: LifeV", "own data: MagicV" }) state.Remove(regenerating);
        return state;
    }

    /// <summary>Dumps everything in sight. The keys have the form "owner: member".</summary>
    public static Dictionary<string, string> Dump()
    {
        var state = new Dictionary<string, string>();
        var scene = Global.Data.GameScene!;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (sprite.SpriteType is GSpriteTypes.Leader || IsDeadMonster(sprite))
                continue;
            var owner = $"{sprite.SpriteType} {sprite.VSName} {sprite.RoleID}";
            Add(state, owner, sprite);
            foreach (var (effect, end) in FindEffects(sprite)) state[$"{owner}: effect {effect}"] = end;
            if (sprite.AnnouncedAttack is { } sign && sign.End > GameTime.Time) state[$"{owner}: announced attack"] = $"{sign.Skill.ID}";
            state[$"{owner}: DingShenEndTime"] = $"{(sprite.DingShenEndTime > Global.GetCorrectLocalTime() ? sprite.DingShenEndTime : 0)}";
            state[$"{owner}: pet and mount"] = $"{sprite.Pet?.RoleID} {sprite.mHorseObject.Exists()}";
        }
        foreach (var (id, role) in Global.Data.OtherRoles)
            if (ObjectsManager.FindSprite(id) != null) Add(state, $"data of {role.RoleName} {id}", role);
        foreach (var (id, monster) in Global.Data.SystemMonsters)
            if (ObjectsManager.FindSprite(id) is { } sprite && !IsDeadMonster(sprite)) Add(state, $"data of {id}", monster);
        foreach (var (middle, radius) in scene.Telegraphs.Circles) state[$"telegraph at {middle} with radius {radius}"] = "exists";
        var decorations = (IDictionary)typeof(GScene).GetField("_sceneActiveDecorations", PrivateMembers)!.GetValue(scene)!;
        foreach (DictionaryEntry entry in decorations)
        {
            if (entry.Value is not { } decoration || decoration.GetType().GetProperty("IsOver")!.GetValue(decoration) is true)
                continue;
            var effect = ((FxResLoader)decoration.GetType().GetField("_loader", PrivateMembers)!.GetValue(decoration)!).bundleID;
            if (!effect.Contains(HitEffect, StringComparison.Ordinal))
                state[$"decoration {entry.Key} on the ground, {effect}"] = "exists";
        }
        foreach (var pack in scene.Goods.All) Add(state, $"loot {pack.Name}", pack);
        return state;
    }

    /// <summary>A client that has seen the death of a monster shows its body for a moment.</summary>
    private static bool IsDeadMonster(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, VLife: <= 0 };

    private static void Add(Dictionary<string, string> state, string owner, object target)
    {
        state[owner] = "exists";
        if (!MembersByType.TryGetValue(target.GetType(), out var members))
            MembersByType[target.GetType()] = members = [.. target.GetType().GetMembers(PublicMembers)
                .Where(static publicMember => publicMember is PropertyInfo { CanRead: true } or FieldInfo
                    && !IgnoredMembers.Contains(publicMember.Name))];
        foreach (var publicMember in members)
            if (ToText(Read(publicMember, target)) is { Length: > 0 } text) state[$"{owner}: {publicMember.Name}"] = text;
    }

    /// <summary>Returns the effects of a sprite, without the rings under the player's own target.</summary>
    private static IEnumerable<(object Effect, string End)> FindEffects(GSprite sprite)
    {
        foreach (DictionaryEntry one in (IDictionary)typeof(StatusEffects).GetField("_active",
            PrivateMembers)!.GetValue(sprite.StatusEffects)!)
            if (one.Key is not (30 or 31)) yield return (one.Key, $"{one.Value!.GetType().GetField("Expiry")!.GetValue(one.Value)}");
    }

    private static object? Read(MemberInfo publicMember, object target) => publicMember switch
    {
        PropertyInfo property when property.GetIndexParameters().Length == 0 => property.GetValue(target),
        FieldInfo field => field.GetValue(target),
        _ => null,
    };

    /// <summary>Returns null for a value that is neither plain nor a list of plain values.</summary>
    private static string? ToText(object? value) => value switch
    {
        null => null,
        string text => text,
        // These actions are over soon.
        GActions.Attack or GActions.Injured or GActions.ChuSheng => ToText(GActions.Stand),
        // Some movements end at walking speed.
        GActions.Run => ToText(GActions.Walk),
        float or double => Convert.ToDouble(value, CultureInfo.InvariantCulture).ToString("0.##", CultureInfo.InvariantCulture),
        Enum or System.ValueType and (IConvertible or Point) => Convert.ToString(value, CultureInfo.InvariantCulture),
        IDictionary pairs => string.Join(' ', pairs.Keys.Cast<object>().Select(key => $"{ToText(key)}={ToText(pairs[key])}").Order()),
        IEnumerable many => string.Join(' ', many.Cast<object?>().Select(ToText).Where(static text => text is { Length: > 0 }).Order()),
        BufferData { BufferID: CombatStanceBuff } => "",
        BufferData buff => BuffToText(buff.BufferID, buff.StartTime, buff.BufferSecs, buff.BufferVal),
        MonsterBFMini buff => BuffToText(buff.BufferID, buff.StartTime, buff.BufferSecs, 0),
        GoodsData goods => $"{goods.GoodsID}+{goods.Forge_level}",
        _ => null,
    };

    /// <summary>Returns "" for a buff that has expired.</summary>
    private static string BuffToText(int id, long start, int seconds, long value) =>
        start + seconds * 1000L > Global.GetCorrectLocalTime() ? $"{id} since {start} for {seconds} with {value}" : "";
}
