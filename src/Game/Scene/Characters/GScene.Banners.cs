namespace ZaVidaRideva.GameEngine.Scene;

// Banners of guilds, and escorted carts.
public partial class GScene
{
    public void ServerNewBiaoChe(BiaoCheData biaoCheData) => RunIfMapLoaded(() =>
    {
        Global.Data.BiaoChes[biaoCheData.BiaoCheID] = biaoCheData;
        if (biaoCheData.OwnerRoleID == Global.Data.RoleID && Leader != null)
            Leader.BiaoChe = ObjectsManager.FindSprite(biaoCheData.BiaoCheID);
    });

    public void ServerHideBiaoChe(int biaoCheID) => RunIfMapLoaded(() =>
    {
        if (ObjectsManager.FindSprite(biaoCheID) is not { } cart)
            return;
        cart.ExternalDeath();
        if (Global.Data.BiaoChes.GetValueOrDefault(biaoCheID)?.OwnerRoleID == Global.Data.RoleID && Leader != null) Leader.BiaoChe = null;
    });

    public void ServerBiaoCheChageLife(int biaoCheID, int currentLifeV) =>
        RunIfMapLoaded(() => RefreshSpriteLife(SetLife(biaoCheID, currentLifeV)));

    public void ServerNewJunQi(JunQiData junQiData) => RunIfMapLoaded(() =>
    {
        var banners = Global.Data.JunQis;
        if (banners.Count >= GData.MaxObjectsOfOneKind && !banners.ContainsKey(junQiData.JunQiID))
            return;
        banners[junQiData.JunQiID] = junQiData;
        if (ObjectsManager.FindSprite(junQiData.JunQiID) is { } before) Global.RemoveObject(before, true);
        LoadJunQi(junQiData);
    });

    public void ServerHideJunQi(int JunQiID) => RunIfMapLoaded(() => ObjectsManager.FindSprite(JunQiID)?.ExternalDeath());

    public void ServerJunQiChageLife(int JunQiID, int currentLifeV) =>
        RunIfMapLoaded(() => RefreshSpriteLife(SetLife(JunQiID, currentLifeV)));

    /// <summary>Places the banner of a guild on the map.</summary>
    public GSprite LoadJunQi(JunQiData junQiData)
    {
        var banner = new GSprite { SpriteType = GSpriteTypes.JunQi };
        banner.CoordinateChanged += UpdateJunQiEvent;
        banner.SpriteDead += (_, _) =>
        {
            NotifyDead(banner);
            Global.Data.JunQis.Remove(banner.RoleID);
        };
        LoadSprite(banner, junQiData.JunQiID, name: $"Role_{junQiData.JunQiID}",
            sname: Global.FormatBangHuiName(junQiData.ZoneID, junQiData.QiName),
            extensionID: junQiData.JunQiLevel,
            snameColor: ColorSL.FromArgb(0, 255, 0, 1), life: junQiData.CurrentLifeV, equipmentBody: junQiData.BodyCode,
            coordinate: new Point(junQiData.PosX, junQiData.PosY),
            direction: junQiData.Direction);
        banner.VLifeMax = junQiData.LifeV;
        RefreshSpriteLife(banner);
        banner.Start();
        return banner;
    }

    public void UpdateJunQiEvent(GSprite banner)
    {
        if (EnableChangMap) banner.MoveOnGrid();
    }
}
