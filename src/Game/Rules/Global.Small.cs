namespace ZaVidaRideva.GameEngine.Logic;

// Small questions about the leader, its states, tasks and maps.
public static partial class Global
{
    private const int GatheringTarget = 8;

    private static readonly Point[] Steps = [new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1)];

    public static int[]? LingDiIDs2MapCodes;

    /// <summary>Kept for the scripts, which show the player's money themselves.</summary>
    public static void RefreshHuoBi_Proxy(int mCostType)
    {
    }

    /// <summary>Radius of automatic fighting around a point, on the screen, on the whole map (in cells).</summary>
    public static int FightRadiu0 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiDingDian");

    public static int FightRadiu1 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiQuanPing");

    public static int FightRadiu2 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiDiTu");

    public static bool HasGoogleReturn
    {
        get
        {
            var value = ConfigSystemParam.GetSystemParamByName("GoogleReturn");
            OBDebug.Log("strReturn:" + value);
            return value != "0";
        }
    }

    public static BufferData? GetBufferDataByID(int bufferID) => Data.roleData is { } role ? GetBufferDataByID(bufferID, role) : null;

    public static BufferData? GetBufferDataByID(int bufferID, RoleData roleData) => roleData.BufferDataList?.Find(buffer => buffer.BufferID == bufferID);

    /// <summary>Whether a timed state has run out.</summary>
    public static bool IsBufferDataOver(BufferData bufferData, long nowTicks = 0, bool ignoreBufferType = false)
    {
        if (ConfigBuffer.Instance.GetBufferVODataById(bufferData.BufferID) is not { } row)
            return true;
        if (row.Duration < 0)
            return false;
        var lasted = (nowTicks < 1 ? GetCorrectLocalTime() : nowTicks) - bufferData.StartTime;
        var isRunning = lasted < bufferData.BufferSecs * 1000L;
        return bufferData.BufferType < 1 || ignoreBufferType
            ? bufferData.BufferSecs < 0 || !isRunning
            : !(bufferData.StartTime > 0 && bufferData.BufferSecs > 0 && isRunning);
    }

    public static bool MapIsShowBuffer(BufferData bufferData) =>
        ConfigBuffer.Instance.GetBufferVODataById(bufferData.BufferID) is not { NotShowMap.Length: > 0 } row ||
        !row.NotShowMap.Split(',').Select(SafeConvertToInt32).Contains(Data.roleData?.MapCode ?? 0);

    public static TaskData? GetTaskDataByID(int id) => Data.roleData?.TaskDataList?.Find(task => task.DoingTaskID == id);

    /// <summary>The running task that gathers from this monster, or -1.</summary>
    public static int GetCaiJiTaskID(int roleID) => Data.roleData?.TaskDataList?.Find(task =>
        ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { TargetType1: GatheringTarget } row && row.TargetNPC1 == roleID)?.DoingTaskID ?? -1;

    /// <summary>The place of a map among the territories, from 1; 0 for none.</summary>
    public static int GetLingDiIDByMapCode2(int mapCode) => Array.IndexOf(Territories, mapCode) + 1;

    public static int GetMapCodeByLingDiID(int lingDiID) => Territories.ElementAtOrDefault(lingDiID - 1);

    /// <summary>Pets stay out of the contested territories.</summary>
    public static bool CanShowRolePet(bool canShow) => canShow && GetLingDiIDByMapCode2(Data.roleData?.MapCode ?? 0) is not (>= 2 and <= 5);

    /// <summary>The monsters that a map's file names, each once.</summary>
    public static List<int>? GetMonsterListByMapCod(int mapCode) => GetGameMapSettingsXml(mapCode, "Monsters.xml")?.ElementEx("Monsters")?
        .Elements().Select(static element => element.GetAttributeInt("Code", -1)).Distinct().ToList();

    public static List<int>? GetNPCListByMapCod(int mapCode) =>
        GetGameMapSettingsXml(mapCode, "npcs.xml")?.ElementsList("NPC").ConvertAll(static element => element.GetAttributeInt("Code", -1));

    /// <summary>The effects that a monster's skills and attacks need.</summary>
    public static List<int> GetMonsterDecoId(int monsterID)
    {
        var decorations = new List<int>();
        if (ConfigMonsters.GetMonsterXmlNodeByID(monsterID) is not { } monster)
            return decorations;
        foreach (var skill in (monster.SkillIDs ?? []).Concat(monster.AttackIDs ?? []))
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { } magic)
                foreach (var code in new[] { magic.MagicCodeVec.First, magic.FlyDecorationVec.First, magic.TargetDecoration, magic.DelayDecoration })
                    if (code > 0)
                        decorations.Add(code);
        return decorations;
    }

    /// <summary>One cell in a direction.</summary>
    public static Point GetDirectionSubPoint(int dir) => (uint)dir < 8 ? Steps[dir] : new Point(0, 0);

    public static int CentiMeter2Grid(int x) => x / 100;

    /// <summary>The centre of the cell.</summary>
    public static int Grid2CentiMeter(int x) => x * 100 + 50;

    public static bool InCircle(Point target, Point center, double radius)
    {
        var (x, y) = ((double)target.X - center.X, (double)target.Y - center.Y);
        return x * x + y * y <= radius * radius;
    }

    public static int[] GetChengJiuBufferGoodsIDs() => ConvertExt.String2IntArray(ConfigSystemParam.GetSystemParamByName("ChengJiuBufferGoodsIDs") ?? "", ',') ?? [];

    public static int[] GetJunXianBufferGoodsIDs() => ConvertExt.String2IntArray(ConfigSystemParam.GetSystemParamByName("JunXianBufferGoodsIDs") ?? "", ',') ?? [];

    public static long GetLongSomeBit(long resource, int mask) => resource >> mask & 1;

    public static int GetBitValue(int whichOne) => 1 << whichOne - 1;

    public static bool GetBitValue(List<int> values, int whichOne) =>
        whichOne / 32 < values.Count && (values[whichOne / 32] & 1 << whichOne % 32) != 0;

    /// <summary>Whether both hold the same numbers; both are sorted by it.</summary>
    public static bool CompareListInt(List<int>? l1, List<int>? l2)
    {
        l1?.Sort();
        l2?.Sort();
        return l1 == null || l2 == null ? l1 == l2 : l1.SequenceEqual(l2);
    }

    /// <summary>A numbered value of the leader, -1 when it has none.</summary>
    public static int GetRoleCommonUseParamsValue(int index) => Data.roleData?.RoleCommonUseIntPamams?.GetValueOrDefault(index, -1) ?? -1;

    public static int GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs index) => GetRoleCommonUseParamsValue((int)index);

    private static int[] Territories => LingDiIDs2MapCodes ??= ConfigSystemParam.GetSystemParamIntArrayByName("LingDiIDs2MapCodes") ?? [];
}
