namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Somebody invites the player into a guild, or asks to join.</summary>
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

/// <summary>Somebody invites the player into a team, or asks to join.</summary>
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
