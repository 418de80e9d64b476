namespace Dawnmere.Scripts.Chat;

/// <summary>The last lines of all channels. Whoever shows them remembers up to which one he has read.</summary>
internal static class ChatLog
{
    private const int Kept = 200;

    private static readonly Queue<ChatLine> Lines = [];

    /// <summary>How many lines there have ever been.</summary>
    public static int Count { get; private set; }

    public static void Add(ChatLine line)
    {
        Lines.Enqueue(line);
        if (Lines.Count > Kept) Lines.Dequeue();
        Count++;
    }

    /// <summary>Somebody has spoken.</summary>
    public static void Hear(SpritChatData said)
    {
        if (said.index == (int)ChatTypeIndexes.Private && said.roleID != Global.Data.roleData?.RoleID)
            LiaoTianUtils.Instance.AddRoleInfo(new LiaoTianRoleInfo { RoleID = said.roleID, Name = said.roleName ?? "", Occ = said.Occupation, Sex = said.Sex });
        Add(ChatLine.Of(said));
    }

    /// <summary>The game itself has something to say.</summary>
    public static void Tell(string text) => Add(ChatLine.Of(ChatTypeIndexes.System, text));

    /// <summary>The next line after the first so many, or null at the end.</summary>
    /// <param name="read">Is moved behind that line; what is gone meanwhile is passed over.</param>
    public static ChatLine? Next(ref int read)
    {
        read = Math.Max(read, Count - Lines.Count);
        return read < Count ? Lines.ElementAt(read++ - (Count - Lines.Count)) : null;
    }

    public static void Clear()
    {
        Lines.Clear();
        LiaoTianUtils.Instance.ClearDataList();
        ChatWriter.Clear();
    }
}
