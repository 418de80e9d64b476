using System.Collections;

namespace Dawnmere.Game;

/// <summary>Updates the nameplates of players, companions and graves. Life is updated at once, everything else for one character per
/// frame.</summary>
public sealed partial class RoleInfoManager
{
    public const int MaxRoleInfoCount = 50, MaxChengHaoCount = 8, MaxLiLianTitleCount = 8;

    // Indexes into the common values of a role, and the effect above the owner of a boss's drops.
    private const int DisguiseIndex = 67;
    private const int BossOwnerIndex = 76;
    private const int BossOwnerEffect = 95;

    private const float FlightTime = 0.5f;

    private int _nextUpdate;

    public static RoleInfoManager Instance { get; } = new();

    /// <summary>Number of nameplates with a title.</summary>
    public int mCurrentChengHaoCount => Count(static display => display.chengHao != null);

    /// <summary>Number of nameplates with a training title.</summary>
    public int mCurrentLiLianCount => Count(static display => !string.IsNullOrEmpty(display.LiLian));

    /// <summary>Creates or updates the nameplate of a character.</summary>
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

    /// <summary>Updates the life and shield bars. Graves and similar objects have none.</summary>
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

    /// <summary>Sets the height of a character's nameplate, for example when he mounts.</summary>
    public void UpdateHudRoleInfoHight(GSprite? sprite, float height)
    {
        if (sprite != null) sprite.RoleInfoDisplayPostion = height;
    }

    public void PlayJingYuanEffect(int roleID, int effectID) => FindDisplay(roleID)?.PlayJingYuanEffect(effectID);

    /// <summary>Marks the owner of a boss's drops.</summary>
    /// <param name="effect">-1 removes the mark.</param>
    public void DisplyBossDiaoLuo(int roleID, int effect) => FindDisplay(roleID)?.ShowBossDiaoLuoEffect(effect);

    /// <summary>Shows or hides the nameplates of players, companions and graves, except one.</summary>
    public void HideRoleInfo(bool show, int leaderRoleID)
    {
        foreach (var plate in Nameplates.Instance?.Shown ?? [])
            if (plate is HUDRoleInfo role && role.Display.roleID != leaderRoleID) plate.lookAtCamera!.IsHidden = !show;
    }

    public bool IsShowRoleLife(GSpriteTypes kind) => kind is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Hero;

    /// <summary>Whether the character travels in disguise and has no nameplate.</summary>
    public bool IsHideAll(GSprite sprite) => GetCommonValue(sprite, DisguiseIndex) > 0;

    /// <summary>Asks the server for a dropped item, after a short delay and only once. The item then flies to the player.</summary>
    public void PickUpGoodsPack(GScene scene, GGoodsPack pack) =>
        scene.Goods.Request(pack, ConfigSystemParam.GetSystemParamDoubleByName("ShiQuYanShi"));

    /// <summary>Coroutine that removes a dropped item after it has flown to its new owner.</summary>
    public IEnumerator ServerDelGoodsPacks(int autoID, int toRoleID)
    {
        yield return new WaitForSeconds(FlightTime);
        Global.Data.GameScene?.ServerDelGoodsPack(autoID, toRoleID);
    }

    /// <summary>Called once per frame. Updates the content of one nameplate in turn.</summary>
    public void Refresh()
    {
        if (Nameplates.Instance is not { Shown: { Count: > 0 } shown })
            return;
        // The order of nameplates changes, so one may be skipped. It is updated in a later round.
        for (var attempt = 0; attempt < shown.Count; attempt++)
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

    private static int Count(Func<RoleInfoDisplay, bool> predicate)
    {
        var count = 0;
        if (Nameplates.Instance is { } plates)
            for (var i = 0; i < plates.Shown.Count; i++)
                if (plates.Shown[i] is HUDRoleInfo role && predicate(role.Display)) count++;
        return count;
    }

    private static RoleInfoDisplay? FindDisplay(GSprite sprite) => (Nameplates.Instance?.Find(sprite) as HUDRoleInfo)?.Display;

    private static RoleInfoDisplay? FindDisplay(int roleID) => ObjectsManager.FindSprite(roleID) is { } sprite ? FindDisplay(sprite) : null;
}
