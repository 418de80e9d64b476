namespace ZaVidaRideva.GameEngine.Scene;

// Roles change their clothes and get on their mounts.
public partial class GScene
{
    private const int Mounting = 1;

    /// <summary>The leader has changed his clothes, or another role has put on or taken off something.</summary>
    public void ServerChangeCode(ChangeEquipData? change)
    {
        if (!EnableChangMap)
            return;
        if (change == null)
        {
            if (Leader is { } own && (own.VLife > 0 || own.CurrentTraState == GSprite.TransformationState.TaiTanTra)) ChangeBodyCode(own);
            return;
        }
        if (change.EquipGoodsData is not { } item || Global.FindRoleDataByID(change.RoleID) is not { } role)
            return;
        var worn = role.GoodsDataList ??= [];
        // What a role wore when it came into sight has no number of its own.
        var place = worn.FindIndex(goods => goods.Id == item.Id && goods.Id > 0);
        if (place < 0) place = worn.FindIndex(goods => goods.GoodsID == item.GoodsID);
        if (place < 0 && item.Using != 0) worn.Add(item);
        else if (item.Using != 0) worn[place] = item;
        else if (place >= 0) worn.RemoveAt(place);
        if (item.Using != 0) worn.RemoveAll(goods => goods != item && IsSamePlace(goods, item));
        if (ObjectsManager.FindSprite(change.RoleID) is { } sprite && Global.GetGoods3DResNameByID(item.GoodsID).Length > 0) ChangeBodyCode(sprite);
    }

    public static void ChangeBodyCode(GSprite sprite) => sprite.LoadRoleRes();

    /// <summary>Somebody gets on a mount (1) or off. Who was on his way goes on.</summary>
    public void ServerHorse(int roleID, int horseType, int horseDbID, int horseID, int horseBodyID)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        if (sprite != Leader)
        {
            if (horseType == Mounting && sprite.Action is GActions.Walk or GActions.Run) sprite.Action = GActions.Stand;
            return;
        }
        var role = Global.Data.roleData!;
        role.HorseDbID = horseDbID;
        if (horseType == Mounting) role.LastHorseID = horseDbID;
        if (StoryBoard.ContainStoryBoard(roleID)) LinearMove(sprite, sprite.Destination, GActions.Run, sprite.ExtAction, false);
    }

    /// <summary>Only one of a kind is worn: a new coat takes the place of the old one, whose end nobody tells.</summary>
    private static bool IsSamePlace(GoodsData one, GoodsData other)
    {
        return PlaceOf(one) == PlaceOf(other);

        static int PlaceOf(GoodsData goods) => (ItemCategories)Global.GetCategoriyByGoodsID(goods.GoodsID) switch
        {
            ItemCategories.WuQi_Dun => (int)ItemCategories.WuQi_Dun,
            >= ItemCategories.EquipWeaponMin and <= ItemCategories.EquipWeaponMax => (int)ItemCategories.EquipWeaponMin,
            ItemCategories.ShouHuChong => (int)ItemCategories.ChongWu,
            var category => (int)category,
        };
    }
}
