using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// How a blow shows: a number over who is hit, a shake of the camera, a fall.
public partial class GScene
{
    private const int LuckyKind = 5, OpenKind = 6, BossKind = 10000, SliceKind = 10001, HealingKind = 10002;

    /// <summary>Stands for a death without its movement.</summary>
    private const int AtOnce = int.MaxValue;

    /// <summary>The bits of common, of lucky and of double blows: they come so often that the picture would never be still.</summary>
    private const long Steady = 1 | 1 << LuckyKind | 1 << OpenKind;

    // Seconds, and how far the camera moves.
    private const float ShakeTime = 0.15f, ShakeSpan = 0.01f, Shake = 0.002f, HeavyShake = 0.005f;

    public void OnLeaderInjured(long burst, double damage, double myLife, int direction)
    {
        if (Leader is not { } leader)
            return;
        if (damage is >= 0 and not AtOnce)
        {
            // What the table tells apart moves as it says; all else as the player's common losses do.
            int? kind = damage > 0 && Global.GetLongSomeBit(burst, LuckyKind) == 1 ? LuckyKind : KindOf(burst, own: true)?.DamageType;
            if (kind is { } special && leader.CurrTrans is { } place)
                DamageInfoManager.Instance?.AddDmgInfo(place.Position + Vector3.UnitY * ChestOf(leader), special, (int)damage, 0, DamageInfoManager.Wound);
            else Global.ShowDmgText(null, leader, (int)damage, damage > 0 ? 0 : DamageInfoManager.Miss, false);
        }
        SetLife(leader.RoleID, myLife);
        if (myLife <= 0) Fall(leader, damage);
    }

    public void OnOtherSpriteInjured(GSprite? attacker, GSprite targetSprite, long damageType, double damage, long targetLife,
        int yuanInjure, int Boss_ExtraInjure, int sliceInjure)
    {
        if (attacker?.SpriteType == GSpriteTypes.Monster && targetSprite is { SpriteType: GSpriteTypes.Monster, ExtensionID: > 0 and var struck }
            && ConfigShouHuGongZhu.Instance.IsPrincess(struck))
        {
            targetSprite.Action = GActions.Injured;
            MonsterInfoManager.Instance.ShowMonsterInfo(targetSprite);
        }
        if (Concerns(attacker, targetSprite)) ShowBlow(attacker, targetSprite, damageType, damage, yuanInjure, Boss_ExtraInjure, sliceInjure);
        SetLife(targetSprite.RoleID, targetLife);
        if (targetLife > 0)
            return;
        Targets.Forget(targetSprite);
        Fall(targetSprite, damage);
    }

    /// <summary>Metres above the ground at which blows land. Their numbers rise from there, and end below the name also of a tall one.</summary>
    public static float ChestOf(GSprite sprite) => MathF.Min(Nameplates.HeightOf(sprite) - 0.6f, Nameplates.HeightOf(sprite) * 0.7f);

    /// <summary>The leader, and who belongs to him, strikes or is struck; or monsters fight each other. In a crowd nobody could read the numbers of all.</summary>
    private bool Concerns(GSprite? attacker, GSprite target)
    {
        var isLeadersBlow = attacker != null && attacker == Leader;
        var areMonsters = attacker?.SpriteType == GSpriteTypes.Monster && target.SpriteType == GSpriteTypes.Monster;
        return isLeadersBlow || areMonsters || IsOwn(attacker) || IsOwn(target);
    }

    private static bool IsOwn(GSprite? sprite) =>
        sprite is { SpriteType: GSpriteTypes.Hero or GSpriteTypes.Monster, MasterRoleID: > 0 and var master } && master == Global.Data.RoleID;

    private void ShowBlow(GSprite? attacker, GSprite target, long damageType, double damage, int yuanInjure, int bossInjure, int sliceInjure)
    {
        var isOwn = attacker != null && attacker == Leader;
        if (damage is > 0 and not AtOnce)
        {
            if (isOwn && bossInjure > 0) Global.ShowDmgText(attacker, target, bossInjure, BossKind, false);
            if (isOwn && sliceInjure > 0) Global.ShowDmgText(attacker, target, sliceInjure, SliceKind, false);
            var row = KindOf(damageType, own: false);
            Global.ShowDmgText(attacker, target, (int)damage, row?.DamageType ?? 0, false, yuanInjure);
            var strength = row?.cameraShake == 1 ? HeavyShake : Shake;
            if (isOwn && (damageType & Steady) == 0) CameraShake.Instance?.ShakeForSeconds(ShakeTime, ShakeSpan, strength, strength);
        }
        else if (damage == 0) Global.ShowDmgText(attacker, target, 0, DamageInfoManager.Miss, false);
    }

    private static void Fall(GSprite sprite, double damage)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        if (damage == AtOnce) sprite.ExternalDeath();
        else sprite.Action = GActions.Death;
    }

    private static DamageTypeInfoVO? KindOf(long bits, bool own) =>
        ConfigDamageTypeInfo.Instance.ListDamageTypeInfoVOCfg?.FirstOrDefault(row => row.DamageType is > 0 and < 64
            && (!own || row.SelfInjured == 1) && Global.GetLongSomeBit(bits, row.DamageType) == 1);
}
