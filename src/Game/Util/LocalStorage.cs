namespace ZaVidaRideva.GameEngine.Common;

/// <summary>Settings on this device. The properties return the keys of settings that each character has for himself.</summary>
public static class LocalStorage
{
    public static string VuvSettings_key => GetRoleKey("VuvSettings_{0}");
    public static string SVNewFightSettings_key => GetRoleKey("SVNewFightSettings_{0}");
    public static string SVNewOtherSetting_key => GetRoleKey("SVNewOtherSetting_{0}");

    public static void SetString(string key, string text) => SettingsStore.SetString(key, text);

    public static void SetInt(string key, int value) => SettingsStore.SetInt(key, value);

    /// <summary>True is stored as 0, so that a flag is on by default.</summary>
    public static void SetBool(string key, bool value) => SettingsStore.SetInt(key, value ? 0 : 1);

    public static string GetString(string key) => SettingsStore.GetString(key);

    public static int GetIntValue(string key) => SettingsStore.GetInt(key);

    public static bool GetBoolValue(string key) => SettingsStore.GetInt(key) == 0;

    public static bool ExistKey(string key) => SettingsStore.Has(key);

    private static string GetRoleKey(string format) => StrExt.Format(format, Global.Data.roleData?.RoleID ?? 0);
}
