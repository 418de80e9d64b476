/*
 * Turns the result of a blow into what the player sees, for the leader and for others by separate
 * ways that both end in Fall. The number comes first, then the sprite's life is set, and a life of
 * 0 or less brings the fall. KindOf picks the look of the number from the bits sent with the blow.
 */
namespace ZaVidaRideva.GameEngine.Scene;

// How a blow shows: a number over who is hit, a shake of the camera, a fall.
public partial class GScene
{
    /// <summary>
    /// LuckyKind is both a bit of the blow and a kind of number; the other two lie beyond the 64
    /// bits and only choose how an extra number looks.
    /// </summary>
    private const int LuckyKind = 5, BossKind = 10000, SliceKind = 10001;

    /// <summary>Stands for a death without its movement.</summary>
    private const int AtOnce = int.MaxValue;

    // Seconds, and how far the camera moves.
    private const float ShakeTime = 0.12f, ShakeSpan = 0.03f, Shake = 0.002f, LuckyShake = 0.005f;

    /// <summary>
    /// A negative damage or AtOnce shows no number, but the life is still taken over.
    /// </summary>
    public void OnLeaderInjured(long burst, double damage, double myLife, int direction)
    {
        if (Leader is not { } leader)
            return;
        if (damage is >= 0 and not AtOnce)
        {
            // The lucky bit wins if there is damage, then the first matching row for the leader;
            // without either it is 0, or Miss when the damage is 0.
            var kind = damage > 0 && Global.GetLongSomeBit(burst, LuckyKind) == 1 ? LuckyKind : KindOf(burst, own: true)?.DamageType ?? (damage > 0 ? 0 : DamageInfoManager.Miss);
            Global.ShowDmgText(null, leader, (int)damage, kind, false);
        }
        leader.VLife = myLife;
        if (myLife <= 0) Fall(leader, damage);
    }

    public void OnOtherSpriteInjured(GSprite? attacker, GSprite targetSprite, long damageType, double damage, long targetLife, int yuanInjure, int Boss_ExtraInjure, int sliceInjure)
    {
        // Without the test for null, a missing attacker would equal a missing leader and count as
        // his blow.
        var isOwn = attacker != null && attacker == Leader;
        if (damage is > 0 and not AtOnce)
        {
            if (isOwn && Boss_ExtraInjure > 0) Global.ShowDmgText(attacker, targetSprite, Boss_ExtraInjure, BossKind, false);
            if (isOwn && sliceInjure > 0) Global.ShowDmgText(attacker, targetSprite, sliceInjure, SliceKind, false);
            var row = KindOf(damageType, own: false);
            Global.ShowDmgText(attacker, targetSprite, (int)damage, row?.DamageType ?? 0, false, yuanInjure);
            // Blows without a row shake weakly, and only the leader's own shake at all.
            var strength = row?.cameraShake == 1 ? LuckyShake : Shake;
            if (isOwn) CameraShake.Instance?.ShakeForSeconds(ShakeTime, ShakeSpan, strength, strength);
        }
        else if (damage == 0) Global.ShowDmgText(attacker, targetSprite, 0, DamageInfoManager.Miss, false);
        targetSprite.VLife = targetLife;
        if (targetLife > 0)
            return;
        // The server's life may be below zero; the dead keep exactly 0.
        targetSprite.VLife = 0;
        if (SelectedSprite == targetSprite) SelectedSprite = null;
        // The leader lets go of the dead before the fall: selection, attack target and lock, which
        // is held by name.
        if (mAttackingTargetID == targetSprite.RoleID) AttackingTargetID = 0;
        if (Leader?.LockObject == targetSprite.Name) Leader.LockObject = null;
        Fall(targetSprite, damage);
    }

    /// <summary>Metres above the ground at which blows land.</summary>
    public static float ChestOf(GSprite sprite) => HeadPlates.HeightOf(sprite) - 0.6f;

    private static void Fall(GSprite sprite, double damage)
    {
        // Both the running route and one still waiting to be added must go, or the dead would walk
        // on.
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        StoryBoard.RemoveFromAddList(sprite.RoleID);
        if (damage == AtOnce) sprite.ExternalDeath();
        else sprite.Action = GActions.Death;
    }

    /// <summary>
    /// The order of the rows decides when several bits are set. Only types 1 to 63 are asked for,
    /// as a long has no higher bit; null means no row fits.
    /// </summary>
    private static DamageTypeInfoVO? KindOf(long bits, bool own) =>
        ConfigDamageTypeInfo.Instance.ListDamageTypeInfoVOCfg?.FirstOrDefault(row => row.DamageType is > 0 and < 64 && (!own || row.SelfInjured == 1) && Global.GetLongSomeBit(bits, row.DamageType) == 1);
}
