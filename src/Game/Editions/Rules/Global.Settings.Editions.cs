/*
 * Serializes the settings in Data.otherData into one string in local storage; without settings,
 * the stored string stays as it is.
 */
namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static void SVSaveOtherSetting()
    {
        if (Data.otherData is not { } settings)
            return;
        var fields = new SettingsSerializer();
        TransferFields(fields, settings);
        LocalStorage.SetString(LocalStorage.SVNewOtherSetting_key, fields.ToString());
    }
}
