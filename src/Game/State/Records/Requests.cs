namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>An invitation to a guild, or a request to join the player's.</summary>
public class BangHuiUIItem
{
    public int BangHuiCmd;
    public int OtherRoleID;
    public string? OtherRoleName;
    public int BHID;
    public string? BHName;
    public long AddedTicks;
    public int Occupation;
    public int Level;
    public int CLevel;
    public int Force;
    public long Time;
    public int Sex;
}

/// <summary>An invitation to a team, or a request to join the player's.</summary>
public class TeamUIItem
{
    public int TeamCmd;
    public int OtherRoleID;
    public string? OtherRoleName;
    public long AddedTicks;
    public int Occupation;
    public int Level;
    public int ChangeLifeLevel;
    public int roleSex;
    public int combatForce;
    public int mapCode;
}

/// <summary>A couple that can be blessed.</summary>
public class MarriageBenedictionInfo(int roleId, string husbandName, string wifeName)
{
    public int RoleID = roleId;
    public string HusbandName = husbandName;
    public string WifeName = wifeName;
}
