namespace ZaVidaRideva.GameEngine.Data;

/// <summary>Data that the client keeps for each character until the program ends.</summary>
public class LocalUserData
{
    private const int FirstStarTab = 37001;

    private static LocalUserData? _current;

    public static LocalUserData Instance => _current ??= new LocalUserData();

    public readonly Dictionary<int, UserData> AllUserData = [];

    /// <summary>Returns the data of the current character.</summary>
    public UserData GetUserData()
    {
        var role = Global.Data.roleData?.RoleID ?? 0;
        if (!AllUserData.TryGetValue(role, out var data))
            AllUserData[role] = data = new UserData { UserId = role, XingHeTabId = FirstStarTab };
        return data;
    }

    /// <summary>Clears the data of all characters.</summary>
    public static void OnDestory() => _current = null;
}

public class UserData
{
    /// <summary>Character ID.</summary>
    public int UserId;

    /// <summary>The tab that was last open in the star window.</summary>
    public int XingHeTabId;

    /// <summary>A combat power limit chosen by the player.</summary>
    public int ZhanLiLimit;
}
