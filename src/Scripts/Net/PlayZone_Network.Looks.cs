namespace Hotfix.Net;

// What roles wear and ride.
public static partial class PlayZone_Network
{
    private static void HearOfLooks()
    {
        On<ChangeEquipData>(TCPGameServerCmds.CMD_SPR_CHGCODE, static change => Scene.ServerChangeCode(change));
        On(TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, static e =>
        {
            if (e.SVFields is not { Length: >= 4 } fields)
                return;
            var (id, on, mount) = (ConvertExt.SafeConvertToInt32(fields[0]), ConvertExt.SafeConvertToInt32(fields[1]), ConvertExt.SafeConvertToInt32(fields[2]));
            if (Global.FindRoleDataByID(id) is { } other) other.HorseDbID = mount;
            Scene.ServerHorse(id, on, mount, mount, 0);
            if (ObjectsManager.FindSprite(id) is not { } rider)
                return;
            if (on == 1) rider.LoadHorseResource(playAdmin: true, force: false);
            else rider.UnLoadHorse(playAdmin: true, GspriteDestory: false);
        });
    }
}
