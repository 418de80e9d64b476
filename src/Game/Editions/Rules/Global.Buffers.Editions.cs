namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int[] GetChengJiuBufferGoodsIDs() => ConfigSystemParam.GetSystemParamIntArrayByName("ChengJiuBufferGoodsIDs") ?? [];

    public static int[] GetJunXianBufferGoodsIDs() => ConfigSystemParam.GetSystemParamIntArrayByName("JunXianBufferGoodsIDs") ?? [];

    public static bool IsOtherBufferExist(int bufferID, RoleData? roleData) =>
        roleData != null && GetBufferDataByID(bufferID, roleData) != null;
}
