namespace Dawnmere.Game;

/// <summary>A partner of a private chat.</summary>
public class LiaoTianRoleInfo
{
    public int ID;
    public int RoleID;
    public string Name = "";
    public int Occ;
    public int Sex;
    public long OffTime;
    public int LineState;
    public int Level;
    public int ChangeLife;
}

/// <summary>The last ten partners of private chats, oldest first.</summary>
public sealed class LiaoTianUtils
{
    private const int MaxPartners = 10;

    private static readonly PerRole<LiaoTianUtils> CurrentInstance = new();

    public static LiaoTianUtils Instance => CurrentInstance.Value;

    public List<LiaoTianRoleInfo> LiaoTianRoleInfoList { get; } = [];

    public bool ContainsThisRole(int roleID) => LiaoTianRoleInfoList.Exists(partner => partner.RoleID == roleID);

    /// <summary>Adds a partner. A known one is updated and keeps his place.</summary>
    public void AddRoleInfo(LiaoTianRoleInfo partner)
    {
        var place = LiaoTianRoleInfoList.FindIndex(known => known.RoleID == partner.RoleID);
        if (place >= 0)
        {
            LiaoTianRoleInfoList[place] = partner;
            return;
        }
        if (LiaoTianRoleInfoList.Count >= MaxPartners) LiaoTianRoleInfoList.RemoveAt(0);
        LiaoTianRoleInfoList.Add(partner);
    }

    public LiaoTianRoleInfo? GetLastRoleInfo() => LiaoTianRoleInfoList.LastOrDefault();

    public void ClearDataList() => LiaoTianRoleInfoList.Clear();
}
