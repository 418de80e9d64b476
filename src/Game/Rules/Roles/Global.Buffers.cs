namespace ZaVidaRideva.GameEngine.Logic;

// Buffs of a character.
public static partial class Global
{
    private static readonly List<BufferData> NoBuffers = [];

    public static BufferData? GetBufferDataByID(int bufferID) => Data.roleData is { } role ? GetBufferDataByID(bufferID, role) : null;

    public static BufferData? GetBufferDataByID(int bufferID, RoleData roleData)
    {
        // Called in every frame: a lambda would allocate memory.
        foreach (var buffer in roleData.BufferDataList ?? NoBuffers)
            if (buffer.BufferID == bufferID) return buffer;
        return null;
    }

    /// <summary>Whether a buff has run out. Buffs that are not in the table count as over.</summary>
    public static bool IsBufferDataOver(BufferData bufferData, long nowTicks = 0, bool ignoreBufferType = false)
    {
        if (ConfigBuffer.Instance.GetBufferVODataById(bufferData.BufferID) is not { } row)
            return true;
        if (row.Duration < 0)
            return false;
        var lasted = (nowTicks < 1 ? GetCorrectLocalTime() : nowTicks) - bufferData.StartTime;
        var isRunning = lasted < bufferData.BufferSecs * 1000L;
        if (bufferData.BufferType < 1 || ignoreBufferType)
            return bufferData.BufferSecs < 0 || !isRunning;
        return bufferData.StartTime <= 0 || bufferData.BufferSecs <= 0 || !isRunning;
    }

    public static bool MapIsShowBuffer(BufferData bufferData) =>
        ConfigBuffer.Instance.GetBufferVODataById(bufferData.BufferID) is not { NotShowMap.Length: > 0 } row ||
        !row.NotShowMap.Split(',').Select(SafeConvertToInt32).Contains(Data.roleData?.MapCode ?? 0);

    public static bool IsBufferExist(int bufferID) => Data.roleData is { } role && IsBufferExist(bufferID, role);

    /// <summary>Whether a character has a buff that has not run out. Null stands for the leader.</summary>
    public static bool IsBufferExist(int bufferID, RoleData? roleData)
    {
        if (roleData == null)
            return IsBufferExist(bufferID);
        return GetBufferDataByID(bufferID, roleData) is { } buffer && !IsBufferDataOver(buffer, 0, true);
    }

    /// <summary>Returns the skill whose icon stands for a buff; -1 if none.</summary>
    public static int GetBuffSkillId(BufferItemTypes skillType) => skillType switch
    {
        BufferItemTypes.OB_ADDMAXLIFEPERCENTANDVALUE => 104,
        BufferItemTypes.OB_SUBDAMAGEPERCENTVALUETIMER => 205,
        BufferItemTypes.OB_ADDATTACKANDDEFENSEEPERCENTVALUETIMER => 304,
        _ => -1,
    };

    public static int GetBufferDecID(int bufferID) => -1;
}
