namespace ZaVidaRideva.GameEngine.Logic;

// Levels and rebirths.
public static partial class Global
{
    private const int UseLeaderValue = int.MinValue;

    /// <summary>Scripts can set it, so that requirements count rebirths as levels.</summary>
    public static bool roleLvParam;

    public static bool IsLoadMingXiangExprInfo;

    /// <summary>Combines rebirths and level in one number. With rebirths below 0 it uses those of the leader and his level.</summary>
    public static int GetUnionLevel(int zhuanSheng, int level)
    {
        if (Data.roleData is not { } role)
            return 1;
        return zhuanSheng >= 0 ? zhuanSheng * 65536 + level : role.ChangeLifeCount * 65536 + role.Level;
    }

    public static int GetRoleLevelParam(int changeLifeLv, int currRoleLv)
    {
        if (changeLifeLv == UseLeaderValue)
            changeLifeLv = Data.roleData?.ChangeLifeCount ?? 0;
        if (currRoleLv == UseLeaderValue)
            currRoleLv = Data.roleData?.Level ?? 0;
        return roleLvParam ? currRoleLv + changeLifeLv * changelifemultiplier : currRoleLv;
    }

    /// <summary>Whether a total level meets a requirement.</summary>
    /// <param name="self">-1 for the leader's.</param>
    public static bool CompareRoleLevel(int changeLifeLv, int currRoleLv, int self)
    {
        if (self == -1)
            self = GetRoleLevelParam(UseLeaderValue, UseLeaderValue);
        return self >= GetRoleLevelParam(changeLifeLv, currRoleLv) &&
            (roleLvParam || changeLifeLv < 1 || (Data.roleData?.ZhuanSheng ?? 0) >= changeLifeLv);
    }

    /// <summary>Returns the experience that meditation yields at the leader's level.</summary>
    public static long GetMingXiangExpr(out int jinBi, out int neiGong)
    {
        jinBi = 0;
        neiGong = 0;
        if (!IsLoadMingXiangExprInfo)
        {
            IsLoadMingXiangExprInfo = true;
            LoadMingXiangExpr();
        }
        if (Data.roleData is not { } role)
            return 0;
        foreach (var row in Data.MeditateInfoList.Values)
        {
            if (!row.Suits(role.ChangeLifeCount, role.Level, changelifemultiplier))
                continue;
            if (row.Experience < 0)
                return 0;
            jinBi = row.BindJinBi;
            neiGong = row.NeiGong;
            return row.Experience;
        }
        return 0;
    }

    public static void LoadMingXiangExpr()
    {
        if (Data == null || GetGameResXml(GAME_CONFIG_MINGXIANG_FILE) is not { } root)
            return;
        Data.MeditateInfoList.Clear();
        foreach (var row in root.Elements().Select(XmlRow.From<MeditateData>))
            Data.MeditateInfoList[row.MeditateID] = row;
    }
}
