using System.Collections;

namespace Dawnmere.Game;

/// <summary>What stands over the heads of roles: players, their heroes, graves and the like. Lives are followed at once; the rest of one
/// role is looked at anew in every frame.</summary>
public sealed partial class RoleInfoManager
{
    public const int MaxRoleInfoCount = 50, MaxChengHaoCount = 8, MaxLiLianTitleCount = 8;

    // What roles have in common, by its number, and the effect over the one to whom a boss belongs
    private const int DisguiseIndex = 67;
    private const int BossOwnerIndex = 76;
    private const int BossOwnerEffect = 95;

    private const float FlightTime = 0.5f;

    private int _nextUpdate;

    public static RoleInfoManager Instance { get; } = new();

    /// <summary>How many show a title now.</summary>
    public int mCurrentChengHaoCount => Count(static display => display.chengHao != null);

    /// <summary>How many show a title of their training now.</summary>
    public int mCurrentLiLianCount => Count(static display => !string.IsNullOrEmpty(display.LiLian));

    /// <summary>Gives a role its display, or fills it anew.</summary>
    public void ShowRoleInfo(GSprite? sprite)
    {
        if (sprite == null || Nameplates.Instance?.GetOrCreate<HUDRoleInfo>(sprite) is not { Display: var display })
            return;
        display.roleID = sprite.RoleID;
        display.SetName(sprite.DisplayName, sprite.NameColor, sprite.RoleID, NameSize);
        display.targetTicks = IsRemains(sprite) && sprite.LParam1 > 0
            && (sprite.FakeRoleType != FakeRoleTypes.BaoKuang || sprite.ExtensionID <= 0) ? sprite.LParam1 : -1;
        sprite.RoleInfoBasicUpdated = true;
        display.ChengHaoID = -1;
        UpdateRoleInfo(sprite, display);
        UpdateRoleHpAndFangHu(sprite);
        display.ShowBossDiaoLuoEffect(GetCommonValue(sprite, BossOwnerIndex) > 0 ? BossOwnerEffect : -1);
    }

    public void DeleteSprite(GSprite sprite) => Nameplates.Instance?.Release(sprite);

    /// <summary>Remains and the like have neither.</summary>
    public void UpdateRoleHpAndFangHu(GSprite sprite)
    {
        if (!IsShowRoleLife(sprite.SpriteType) || FindDisplay(sprite) is not { } display)
            return;
        display.HP = sprite.VLifeMax > 0 ? (float)(sprite.VLife / sprite.VLifeMax) : 0;
        UpdateFHRoleLife(sprite);
    }

    public void UpdateFHRoleLife(GSprite sprite)
    {
        if (FindDisplay(sprite) is { } display) display.FangHu = display.FHVLifeMax > 0 ? (float)(sprite.FHVLife / display.FHVLifeMax) : 0;
    }

    /// <summary>A rider's name hangs higher.</summary>
    public void UpdateHudRoleInfoHight(GSprite? sprite, float height)
    {
        if (sprite != null) sprite.RoleInfoDisplayPostion = height;
    }

    public void PlayJingYuanEffect(int roleID, int effectID) => FindDisplay(roleID)?.PlayJingYuanEffect(effectID);

    /// <summary>Shows to whom a boss belongs; -1 for no effect.</summary>
    public void DisplyBossDiaoLuo(int roleID, int effect) => FindDisplay(roleID)?.ShowBossDiaoLuoEffect(effect);

    /// <summary>Shows or hides all but one.</summary>
    public void HideRoleInfo(bool show, int leaderRoleID)
    {
        foreach (var plate in Nameplates.Instance?.Shown ?? [])
            if (plate is HUDRoleInfo role && role.Display.roleID != leaderRoleID) plate.lookAtCamera!.IsHidden = !show;
    }

    public bool IsShowRoleLife(GSpriteTypes kind) => kind is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Hero;

    /// <summary>Who travels in secret has nothing over his head.</summary>
    public bool IsHideAll(GSprite sprite) => GetCommonValue(sprite, DisguiseIndex) > 0;

    /// <summary>Draws a pack to the leader from where it lies: the server is asked for it a moment later, once.</summary>
    public void PickUpGoodsPack(GScene scene, GGoodsPack pack) =>
        scene.Goods.Request(pack, ConfigSystemParam.GetSystemParamDoubleByName("ShiQuYanShi"));

    /// <summary>To be started as a task: takes a pack off the map once it has flown to whom it belongs.</summary>
    public IEnumerator ServerDelGoodsPacks(int autoID, int toRoleID)
    {
        yield return new WaitForSeconds(FlightTime);
        Global.Data.GameScene?.ServerDelGoodsPack(autoID, toRoleID);
    }

    /// <summary>Once a frame: the next role in turn.</summary>
    public void Refresh()
    {
        if (Nameplates.Instance is not { Shown: { Count: > 0 } shown })
            return;
        // Plates change their order while they are shown; who is left out now comes a moment later.
        for (var tried = 0; tried < shown.Count; tried++)
        {
            _nextUpdate = (_nextUpdate + 1) % shown.Count;
            if (shown[_nextUpdate] is not HUDRoleInfo { Owner: GSprite sprite, Display: var display })
                continue;
            UpdateRoleInfo(sprite, display);
            return;
        }
    }

    private static int GetCommonValue(GSprite sprite, int index) => sprite.SpriteType switch
    {
        GSpriteTypes.Leader => Global.Data.roleData,
        GSpriteTypes.Other => Global.Data.OtherRoles.GetValueOrDefault(sprite.RoleID),
        _ => null,
    } is { RoleCommonUseIntPamams: { } common } ? common.GetValueOrDefault(index) : 0;

    private static int Count(Func<RoleInfoDisplay, bool> isMeant)
    {
        var count = 0;
        if (Nameplates.Instance is { } plates)
            for (var i = 0; i < plates.Shown.Count; i++)
                if (plates.Shown[i] is HUDRoleInfo role && isMeant(role.Display)) count++;
        return count;
    }

    private static RoleInfoDisplay? FindDisplay(GSprite sprite) => (Nameplates.Instance?.Find(sprite) as HUDRoleInfo)?.Display;

    private static RoleInfoDisplay? FindDisplay(int roleID) => ObjectsManager.FindSprite(roleID) is { } sprite ? FindDisplay(sprite) : null;
}
