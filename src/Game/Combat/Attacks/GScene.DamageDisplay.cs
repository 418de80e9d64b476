using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// How a blow shows: a number over who is hit, a shake of the camera, a fall.
public partial class GScene
{
    private const int LuckyKind = 5;
    private const int OpenKind = 6;
    private const int BossKind = 10000;
    private const int SliceKind = 10001;
    private const int HealingKind = 10002;

    /// <summary>Stands for a death without its movement.</summary>
    private const int InstantDeath = int.MaxValue;

    /// <summary>The bits of common, of lucky and of double blows: they come so often that the picture would never be still.</summary>
    private const long NoShakeBits = 1 | 1 << LuckyKind | 1 << OpenKind;

    // Seconds, and how far the camera moves.
    private const float ShakeTime = 0.15f;
    private const float ShakeInterval = 0.01f;
    private const float ShakeStrength = 0.002f;
    private const float HeavyShakeStrength = 0.005f;

    public void OnLeaderInjured(long burst, double damage, double myLife, int direction)
    {
        if (Leader is not { } leader)
            return;
        if (damage is >= 0 and not InstantDeath)
        {
            // What the table tells apart moves as it says; all else as the player's common losses do.
            int? kind = damage > 0 && Global.GetLongSomeBit(burst, LuckyKind) == 1 ? LuckyKind : KindOf(burst, own: true)?.DamageType;
            if (kind is { } special && leader.CurrTrans is { } place)
                DamageInfoManager.Instance?.AddDmgInfo(place.Position + Vector3.UnitY * ChestHeightOf(leader), special, (int)damage, 0,
                    DamageInfoManager.Wound);
            else Global.ShowDmgText(null, leader, (int)damage, damage > 0 ? 0 : DamageInfoManager.Miss, false);
        }
        SetLife(leader.RoleID, myLife);
        if (myLife <= 0) PlayDeath(leader, damage);
    }

    public void OnOtherSpriteInjured(GSprite? attacker, GSprite targetSprite, long damageType, double damage, long targetLife,
        int yuanInjure, int Boss_ExtraInjure, int sliceInjure)
    {
        if (attacker?.SpriteType == GSpriteTypes.Monster
            && targetSprite is { SpriteType: GSpriteTypes.Monster, ExtensionID: > 0 and var struck }
            && ConfigShouHuGongZhu.Instance.IsPrincess(struck))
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

    /// <summary>Metres above the ground at which blows land. Their numbers rise from there, and end below the name also of a tall one.</summary>
    public static float ChestHeightOf(GSprite sprite) => MathF.Min(Nameplates.HeightOf(sprite) - 0.6f, Nameplates.HeightOf(sprite) * 0.7f);

    /// <summary>The leader, and who belongs to him, strikes or is struck; or monsters fight each other. In a crowd nobody could read the numbers of all.</summary>
    private bool ShowsDamage(GSprite? attacker, GSprite target)
    {
        var isLeadersBlow = attacker != null && attacker == Leader;
        var areMonsters = attacker?.SpriteType == GSpriteTypes.Monster && target.SpriteType == GSpriteTypes.Monster;
        return isLeadersBlow || areMonsters || IsPlayersPet(attacker) || IsPlayersPet(target);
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
            if (isLeadersHit && bossInjure > 0) Global.ShowDmgText(attacker, target, bossInjure, BossKind, false);
            if (isLeadersHit && sliceInjure > 0) Global.ShowDmgText(attacker, target, sliceInjure, SliceKind, false);
            var row = KindOf(damageType, own: false);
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

    private static DamageTypeInfoVO? KindOf(long bits, bool own) =>
        ConfigDamageTypeInfo.Instance.ListDamageTypeInfoVOCfg?.FirstOrDefault(row => row.DamageType is > 0 and < 64
            && (!own || row.SelfInjured == 1) && Global.GetLongSomeBit(bits, row.DamageType) == 1);
}
