using System.Collections;

namespace Dawnmere.Game;

/// <summary>What stands over the heads of roles: players, their heroes, graves and the like. Lives are followed at once; the rest of one
/// role is looked at anew in every frame.</summary>
public sealed partial class RoleInfoManager
{
    public const int MaxRoleInfoCount = 50, MaxChengHaoCount = 8, MaxLiLianTitleCount = 8;

    // What roles have in common, by its number, and the effect over the one to whom a boss belongs
    private const int SecretIdentity = 67, BossBelongs = 76, BelongsEffect = 95;

    private const float FlightTime = 0.5f;

    private int _next;

    public static RoleInfoManager Instance { get; } = new();

    /// <summary>How many show a title now.</summary>
    public int mCurrentChengHaoCount => Count(static plate => plate.TitleID > 0);

    /// <summary>How many show a title of their training now.</summary>
    public int mCurrentLiLianCount => Count(static plate => plate.HonourID > 0);

    /// <summary>Gives a role its plate, or writes it anew. When all are taken, players and the own hero get that of a stranger's hero.</summary>
    public void ShowRoleInfo(GSprite? sprite)
    {
        if (sprite?.CurrTrans is not { } place || HeadPlates.Instance is not { } plates || IsHideAll(sprite) || plates.Find(sprite) == null && !MakeRoom(plates, sprite)
            || plates.Get(sprite, place, HeadPlates.HeightOf(sprite)) is not { } plate)
            return;
        sprite.RoleInfoBasicUpdated = true;
        UpdateRoleInfo(sprite, plate);
        UpdateRoleHpAndFangHu(sprite);
        plate.SetEffect(HeadEffects.Belonging, CommonOf(sprite, BossBelongs) > 0 ? BelongsEffect : 0);
    }

    public void DeleteSprite(GSprite sprite) => HeadPlates.Instance?.Release(sprite);

    /// <summary>The leader's own life stands in the corner of the screen, that of others here once they are wounded.</summary>
    public void UpdateRoleHpAndFangHu(GSprite sprite)
    {
        if (PlateOf(sprite) is not { } plate)
            return;
        plate.SetLife(IsShowRoleLife(sprite.SpriteType) && sprite.SpriteType != GSpriteTypes.Leader && sprite.VLife > 0 && sprite.VLife < sprite.VLifeMax ? sprite.VLife / sprite.VLifeMax : null);
        UpdateFHRoleLife(sprite);
    }

    public void UpdateFHRoleLife(GSprite sprite) =>
        PlateOf(sprite)?.SetShield(sprite.FHVLifeMax > 0 && sprite.VLife > 0 && !IsHideFangHu(sprite) ? sprite.FHVLife / sprite.FHVLifeMax : null);

    /// <summary>A rider's name hangs higher.</summary>
    public void UpdateHudRoleInfoHight(GSprite? sprite, float height)
    {
        if (sprite != null && PlateOf(sprite) is { } plate) plate.lookAtCamera!.baseHeight = height + HeadPlates.Above;
    }

    public void PlayJingYuanEffect(int roleID, int effectID) => PlateOf(roleID)?.SetEffect(HeadEffects.Essence, effectID);

    /// <summary>Shows to whom a boss belongs; -1 for no effect.</summary>
    public void DisplyBossDiaoLuo(int roleID, int effect) => PlateOf(roleID)?.SetEffect(HeadEffects.Belonging, effect);

    /// <summary>Shows or hides all but one.</summary>
    public void HideRoleInfo(bool show, int leaderRoleID)
    {
        foreach (var plate in HeadPlates.Instance?.Shown ?? [])
            if (IsRole(plate) && ((GSprite)plate.Owner!).RoleID != leaderRoleID) plate.lookAtCamera!.IsHidden = !show;
    }

    public bool IsShowRoleLife(GSpriteTypes kind) => kind is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Hero;

    /// <summary>Who travels in secret has nothing over his head.</summary>
    public bool IsHideAll(GSprite sprite) => CommonOf(sprite, SecretIdentity) > 0;

    /// <summary>Draws a pack to the leader from where it lies: the server is asked for it a moment later, once.</summary>
    public void PickUpGoodsPack(GScene scene, GGoodsPack pack)
    {
        scene.RemoveGoodsPack(pack.AutoID, false);
        UIHelper.DelayInvokeOnlyOnce((float)ConfigSystemParam.GetSystemParamDoubleByName("ShiQuYanShi"), (_, _) =>
        {
            if (!pack.The3DGameObject.Exists())
                return;
            Global.Data.PickAutoID = pack.AutoID;
            GameInstance.Game.SpriteNotifyGetGoodsPack();
        });
    }

    /// <summary>To be started as a task: takes a pack off the map once it has flown to whom it belongs.</summary>
    public IEnumerator ServerDelGoodsPacks(int autoID, int toRoleID)
    {
        yield return new WaitForSeconds(FlightTime);
        Global.Data.GameScene?.ServerDelGoodsPack(autoID, toRoleID);
    }

    /// <summary>Once a frame: the next role in turn.</summary>
    public void Refresh()
    {
        if (HeadPlates.Instance is not { Shown: { Count: > 0 } shown })
            return;
        // Plates change their order while they are shown; who is left out now comes a moment later.
        for (var tried = 0; tried < shown.Count; tried++)
        {
            _next = (_next + 1) % shown.Count;
            if (!IsRole(shown[_next]) || shown[_next].Owner is not GSprite sprite)
                continue;
            if (IsHideAll(sprite)) DeleteSprite(sprite);
            else
            {
                // Much may have changed whom one may fight.
                if (sprite.SpriteType == GSpriteTypes.Other && Global.Data.OtherRoles.TryGetValue(sprite.RoleID, out var role)) Global.Data.GameScene?.UpdateNameColor(sprite, role);
                UpdateRoleInfo(sprite, shown[_next]);
            }
            return;
        }
    }

    private static bool MakeRoom(HeadPlates plates, GSprite sprite)
    {
        if (Count(static _ => true) < MaxRoleInfoCount)
            return true;
        if (sprite.SpriteType is not (GSpriteTypes.Leader or GSpriteTypes.Other) && !IsOwnHero(sprite))
            return false;
        for (var i = 0; i < plates.Shown.Count; i++)
            if (plates.Shown[i].Owner is GSprite { SpriteType: GSpriteTypes.Hero } hero && !IsOwnHero(hero))
            {
                plates.Release(hero);
                return true;
            }
        return false;
    }

    private static int CommonOf(GSprite sprite, int index) => sprite.SpriteType switch
    {
        GSpriteTypes.Leader => Global.Data.roleData,
        GSpriteTypes.Other => Global.Data.OtherRoles.GetValueOrDefault(sprite.RoleID),
        _ => null,
    } is { RoleCommonUseIntPamams: { } common } ? common.GetValueOrDefault(index) : 0;

    private static bool IsOwnHero(GSprite sprite) => sprite.SpriteType == GSpriteTypes.Hero && Global.Data.roleData?.HeroData?.RoleID == sprite.RoleID;

    private static bool IsRole(HUDRoleInfo plate) => plate.Owner is GSprite { SpriteType: GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Hero or GSpriteTypes.FakeRole };

    private static int Count(Func<HUDRoleInfo, bool> isMeant)
    {
        var count = 0;
        if (HeadPlates.Instance is { } plates)
            for (var i = 0; i < plates.Shown.Count; i++)
                if (IsRole(plates.Shown[i]) && isMeant(plates.Shown[i])) count++;
        return count;
    }

    private static HUDRoleInfo? PlateOf(GSprite sprite) => HeadPlates.Instance?.Find(sprite);

    private static HUDRoleInfo? PlateOf(int roleID) => ObjectsManager.FindSprite(roleID) is { } sprite ? PlateOf(sprite) : null;
}
