using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Shows hits: damage numbers, camera shake and death.
public partial class GScene
{
    private const int LuckyDamage = 5;
    private const int OpenKind = 6;
    private const int BossDamage = 10000;
    private const int SliceDamage = 10001;
    private const int HealingNumber = 10002;

    /// <summary>Damage value of a death for which no number is shown.</summary>
    private const int InstantDeath = int.MaxValue;

    /// <summary>Damage types without a camera shake, because they are so frequent that the camera would never rest.</summary>
    private const long NoShakeBits = 1 | 1 << LuckyDamage | 1 << OpenKind;

    // Camera shake: times in seconds, and how far the camera moves.
    private const float ShakeTime = 0.15f;
    private const float ShakeInterval = 0.01f;
    private const float ShakeStrength = 0.002f;
    private const float HeavyShakeStrength = 0.005f;

    public void OnLeaderInjured(long damageType, double damage, double myLife, int direction)
    {
        if (Leader is not { } leader)
            return;
        if (damage is >= 0 and not InstantDeath)
        {
            // Only some damage types have an animation of their own in the table. All others look like common damage.
            int? special = damage > 0 && Global.GetLongSomeBit(damageType, LuckyDamage) == 1
                ? LuckyDamage : DamageTypeOf(damageType, isOwn: true)?.DamageType;
            if (special is { } kind && leader.CurrTrans is { } place)
            {
                var position = place.Position + Vector3.UnitY * ChestHeightOf(leader);
                DamageInfoManager.Instance?.AddDmgInfo(position, kind, (int)damage, 0, DamageInfoManager.CriticalWound);
            }
            else Global.ShowDmgText(null, leader, (int)damage, damage > 0 ? 0 : DamageInfoManager.Miss, false);
        }
        SetLife(leader.RoleID, myLife);
        if (myLife <= 0) PlayDeath(leader, damage);
    }

    public void OnOtherSpriteInjured(GSprite? attacker, GSprite targetSprite, long damageType, double damage, long targetLife,
        int yuanInjure, int Boss_ExtraInjure, int sliceInjure)
    {
        if (attacker?.SpriteType == GSpriteTypes.Monster
            && targetSprite is { SpriteType: GSpriteTypes.Monster, ExtensionID: > 0 and var targetKind }
            && ConfigShouHuGongZhu.Instance.IsPrincess(targetKind))
        {
            targetSprite.Action = GActions.Injured;
            MonsterInfoManager.Instance.ShowMonsterInfo(targetSprite);
        }
        if (ShowsDamage(attacker, targetSprite))
            ShowDamage(attacker, targetSprite, damageType, damage, yuanInjure, Boss_ExtraInjure, sliceInjure);
        SetLife(targetSprite.RoleID, targetLife);
        if (targetLife > 0)
            return;
        Targets.Forget(targetSprite);
        PlayDeath(targetSprite, damage);
    }

    /// <summary>Returns the height in m at which hits land. Damage numbers rise from there and end below the nameplate, also on tall
    /// sprites.</summary>
    public static float ChestHeightOf(GSprite sprite) =>
        MathF.Min(Nameplates.GetHeight(sprite) - 0.6f, Nameplates.GetHeight(sprite) * 0.7f);

    /// <summary>Whether damage is shown: by the leader, by or to his pets, and between monsters. In a crowd the numbers of all players
    /// would be unreadable.</summary>
    private bool ShowsDamage(GSprite? attacker, GSprite target)
    {
        var isLeadersHit = attacker != null && attacker == Leader;
        var areMonsters = attacker?.SpriteType == GSpriteTypes.Monster && target.SpriteType == GSpriteTypes.Monster;
        return isLeadersHit || areMonsters || IsPlayersPet(attacker) || IsPlayersPet(target);
    }

    private static bool IsPlayersPet(GSprite? sprite) =>
        sprite is { SpriteType: GSpriteTypes.Hero or GSpriteTypes.Monster, MasterRoleID: > 0 and var master }
        && master == Global.Data.RoleID;

    private void ShowDamage(GSprite? attacker, GSprite target, long damageType, double damage, int yuanInjure, int bossInjure,
        int sliceInjure)
    {
        var isLeadersHit = attacker != null && attacker == Leader;
        if (damage is > 0 and not InstantDeath)
        {
            if (isLeadersHit && bossInjure > 0) Global.ShowDmgText(attacker, target, bossInjure, BossDamage, false);
            if (isLeadersHit && sliceInjure > 0) Global.ShowDmgText(attacker, target, sliceInjure, SliceDamage, false);
            var row = DamageTypeOf(damageType, isOwn: false);
            Global.ShowDmgText(attacker, target, (int)damage, row?.DamageType ?? 0, false, yuanInjure);
            var strength = row?.cameraShake == 1 ? HeavyShakeStrength : ShakeStrength;
            if (isLeadersHit && (damageType & NoShakeBits) == 0)
                CameraShake.Instance?.ShakeForSeconds(ShakeTime, ShakeInterval, strength, strength);
        }
        else if (damage == 0) Global.ShowDmgText(attacker, target, 0, DamageInfoManager.Miss, false);
    }

    private static void PlayDeath(GSprite sprite, double damage)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        if (damage == InstantDeath) sprite.ExternalDeath();
        else sprite.Action = GActions.Death;
    }

    private static DamageTypeInfoVO? DamageTypeOf(long bits, bool isOwn) =>
        ConfigDamageTypeInfo.Instance.ListDamageTypeInfoVOCfg?.FirstOrDefault(row =>
            row.DamageType is > 0 and < 64 && (!isOwn || row.SelfInjured == 1) && Global.GetLongSomeBit(bits, row.DamageType) == 1);
}
