namespace ZaVidaRideva.GameEngine.Logic;

// Outfits that players rent while their server is new.
public static partial class Global
{
    private static readonly TimeSpan EndOfDay = new(23, 59, 59);

    /// <summary>Shows the rented outfit of a character, or removes all rented outfits. While the leader wears one, he also has its
    /// buff.</summary>
    public static void ShowVirtualRent(int roleID, bool show)
    {
        if (ObjectsManager.FindSprite(roleID) is not { SpriteType: GSpriteTypes.Leader or GSpriteTypes.Other } sprite)
            return;
        var leader = sprite.SpriteType == GSpriteTypes.Leader ? Data.roleData : null;
        var looks = ConfigXinFuHuanWu.Instance;
        var rented = show ? looks.GetXinFuHuanWuVODataById((leader ?? FindRoleDataByID(roleID))?.VirtualRentID ?? -1) : null;
        if (show && (rented == null || IsUniformShapeMap()))
            return;
        foreach (var outfit in looks.DictXinFuHuanWuVOCfg.Values)
        {
            if (outfit == rented)
                continue;
            UIGlobal.TaoZhuangLoadEffect(sprite, outfit.WaiXianDongXiao, false);
            leader?.UpdateBufferData(new BufferData { BufferID = outfit.BuffID, BufferSecs = -1 }, false);
        }
        if (rented == null)
            return;
        UIGlobal.TaoZhuangLoadEffect(sprite, rented.WaiXianDongXiao, true);
        var end = GetServerStartTime().Date.AddDays(rented.ShiXiaoDay - 1) + EndOfDay;
        leader?.UpdateBufferData(new BufferData
        {
            BufferID = rented.BuffID,
            StartTime = GetCorrectLocalTime(),
            BufferSecs = (int)(end - GetCorrectDateTime()).TotalSeconds,
        }, true);
    }
}
