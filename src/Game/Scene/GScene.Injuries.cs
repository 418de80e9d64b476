using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// How a blow shows: a number over who is hit, a shake of the camera, a fall.
public partial class GScene
{
    private const int LuckyKind = 5, BossKind = 10000, SliceKind = 10001, OwnSide = -1, Minus = 0;

    /// <summary>Stands for a death without its movement.</summary>
    private const int AtOnce = int.MaxValue;

    // Seconds, and how far the camera moves.
    private const float ShakeTime = 0.12f, Shake = 0.002f, LuckyShake = 0.005f;

    public void OnLeaderInjured(long burst, double damage, double myLife, int direction)
    {
        if (Leader is not { } leader)
            return;
        if (damage is >= 0 and not AtOnce)
        {
            var row = KindOf(burst, own: true);
            if (damage > 0 && Global.GetLongSomeBit(burst, LuckyKind) == 1) ShowNumber(leader, LuckyKind, damage, 0);
            else if (row != null) ShowNumber(leader, row.DamageType, damage, 0);
            else ShowNumber(leader, damage > 0 ? 0 : DamageInfoManager.Miss, damage, OwnSide);
        }
        leader.VLife = myLife;
        if (myLife <= 0) Fall(leader, damage);
    }

    public void OnOtherSpriteInjured(GSprite? attacker, GSprite targetSprite, long damageType, double damage, long targetLife, int yuanInjure, int Boss_ExtraInjure, int sliceInjure)
    {
        if (damage is > 0 and not AtOnce)
        {
            if (attacker != null && attacker == Leader)
            {
                if (Boss_ExtraInjure > 0) ShowNumber(targetSprite, BossKind, Boss_ExtraInjure, 0);
                if (sliceInjure > 0) ShowNumber(targetSprite, SliceKind, sliceInjure, 0);
            }
            var row = KindOf(damageType, own: false);
            ShowNumber(targetSprite, row?.DamageType ?? 0, damage, 0);
            if (attacker != null && attacker == Leader) CameraShake.Instance?.ShakeForSeconds(ShakeTime, 0.03f, row?.cameraShake == 1 ? LuckyShake : Shake, row?.cameraShake == 1 ? LuckyShake : Shake);
        }
        else if (damage == 0) ShowNumber(targetSprite, DamageInfoManager.Miss, 0, 0);
        targetSprite.VLife = targetLife;
        if (targetLife > 0)
            return;
        targetSprite.VLife = 0;
        if (SelectedSprite == targetSprite) SelectedSprite = null;
        if (AttackingSprite == targetSprite) AttackingSprite = null;
        if (Leader?.LockObject == targetSprite.Name) Leader.LockObject = null;
        Fall(targetSprite, damage);
    }

    private static void Fall(GSprite sprite, double damage)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        StoryBoard.RemoveFromAddList(sprite.RoleID);
        if (damage == AtOnce) sprite.ExternalDeath();
        else sprite.Action = GActions.Death;
    }

    private static DamageTypeInfoVO? KindOf(long bits, bool own) =>
        ConfigDamageTypeInfo.Instance.ListDamageTypeInfoVOCfg?.FirstOrDefault(row => row.DamageType is > 0 and < 64 && (!own || row.SelfInjured == 1) && Global.GetLongSomeBit(bits, row.DamageType) == 1);

    private static void ShowNumber(GSprite sprite, int kind, double damage, int side)
    {
        if (sprite.CurrTrans is { } place) DamageInfoManager.Instance?.AddDmgInfo(place.Position + Vector3.UnitY * (HeightOf(sprite) - 0.6f), kind, (int)damage, Minus, side);
    }
}
