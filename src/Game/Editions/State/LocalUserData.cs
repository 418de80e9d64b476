namespace ZaVidaRideva.GameEngine.Data;

/// <summary>What the client remembers of each role until it is closed.</summary>
public class LocalUserData
{
    private const int FirstStarTab = 37001;

    private static LocalUserData? _current;

    public static LocalUserData Instance => _current ??= new LocalUserData();

    public readonly Dictionary<int, UserData> AllUserData = [];

    /// <summary>What is remembered of the role that is being played.</summary>
    public UserData GetUserData()
    {
        var role = Global.Data.roleData?.RoleID ?? 0;
        if (!AllUserData.TryGetValue(role, out var data))
            AllUserData[role] = data = new UserData { UserId = role, XingHeTabId = FirstStarTab };
        return data;
    }

    /// <summary>Forgets every role.</summary>
    public static void OnDestory() => _current = null;
}

public class UserData
{
    /// <summary>The role.</summary>
    public int UserId;

    /// <summary>The tab of the star panel that was open last.</summary>
    public int XingHeTabId;

    /// <summary>A combat power the player has chosen as a limit.</summary>
    public int ZhanLiLimit;
}
