namespace Dawnmere.Game;

// What the server says while the player chooses.
public sealed partial class RoleManager
{
    private const int NoNewName = -4;

    private void Hear(SVSocketConnectEventArgs e)
    {
        if (e.CmdID != (int)TCPGameServerCmds.CMD_INIT_GAME) Super.HideNetWaiting();
        switch ((TCPGameServerCmds)e.CmdID)
        {
            case TCPGameServerCmds.CMD_ROLE_LIST_NEW:
                TakeList(e.GetObject<RoleList4Selector>());
                break;
            case TCPGameServerCmds.CMD_CREATE_ROLE:
                TakeNew(e.GetObject<S2C_CMD_CREATE_ROLE>());
                break;
            case TCPGameServerCmds.CMD_PREREMOVE_ROLE:
                Change(e.SVFields, static (role, fields) => role.deleteTick = fields.Length > 1 ? ConvertExt.SafeConvertToInt32(fields[1]) : 0);
                break;
            case TCPGameServerCmds.CMD_UNREMOVE_ROLE:
                Change(e.SVFields, static (role, _) => role.deleteTick = -1);
                break;
            case TCPGameServerCmds.CMD_REMOVE_ROLE:
                Change(e.SVFields, (role, _) => mRoleDatas.Remove(role));
                break;
            case TCPGameServerCmds.CMD_INIT_GAME:
                TakeRole(e.GetObject<RoleData>());
                break;
            case TCPGameServerCmds.CMD_SYNC_TIME:
                // The server's clock counts from now on.
                if (TimeManager.Learn(e.SVFields)) Super.OnExitRoleManagerEnterGame();
                break;
        }
    }

    private void TakeList(RoleList4Selector? list)
    {
        if (list is not { retCode: >= 1 })
        {
            OBDebug.LogError("服务器返回角色列表异常");
            return;
        }
        Global.ClearStaticData();
        mRoleDatas.Clear();
        foreach (var role in list.roleSelectorList ?? [])
            mRoleDatas.Add(new SelectRoleData
            {
                roleID = role.RoleID,
                sex = role.RoleSex,
                occ = ViceOccUtils.GetRoleCurrentOcc_RoleSelector(role),
                name = role.RoleName,
                level = role.Level,
                shenGe = role.ChangeLifeCount,
                deleteTick = role.PreDelLeftSeconds,
                Selector = role,
            });
        UIManager.Instance.CloseUIById(UIDefine.UserLogin);
        if (mRoleDatas.Count == 0) ShowCreateRolePanel();
        else ShowRoles(mRoleDatas);
    }

    /// <summary>A new role enters the world at once.</summary>
    private void TakeNew(S2C_CMD_CREATE_ROLE? answer)
    {
        if (answer is { Err: > 0 })
        {
            var role = new SelectRoleData { roleID = answer.RoleID, sex = answer.Sex, occ = answer.Occup, name = answer.Rolename ?? "", level = answer.Level };
            mRoleDatas.Add(role);
            Enter(role);
        }
        else if (answer is { Err: < 0 })
            Tell(Refusal(answer));
    }

    private static string Refusal(S2C_CMD_CREATE_ROLE answer) => answer.Err switch
    {
        -1001 => Global.GetLang("不可创建其他服务器的角色"),
        -7 => answer.LeftTime < 1 ? Global.GetLang("创建角色过于频繁,请等待后再试!")
            : string.Format(Global.GetLang("创建角色过于频繁,请等待{0}后再试!"), Global.GetTimeStrBySecEx(answer.LeftTime)),
        -5 => Global.GetLang("创建角色失败, 名字长度太长, 请换个名称后创建"),
        -3 => Global.GetLang("创建角色失败, 名字包含特殊字符, 请换个名称后创建"),
        -2 => Global.GetLang("创建角色失败, 服务器暂时禁止创建角色,请稍候再试"),
        _ => Global.GetLang("创建角色失败, 角色名称已经存在, 请换个名称后创建"),
    };

    private void Change(string[]? fields, Action<SelectRoleData, string[]> change)
    {
        if (fields is not [var id, ..] || mRoleDatas.Find(role => role.roleID == ConvertExt.SafeConvertToInt32(id)) is not { } role)
            return;
        change(role, fields);
        UIManager.Instance.Execute<RoleSelector>(static panel => panel?.Refresh());
    }

    private void TakeRole(RoleData? role)
    {
        Global.Data.WaitingForMapChange = false;
        if (role is not { RoleID: >= 0 })
        {
            Super.HideNetWaiting();
            Tell(Global.GetLang(role?.RoleID switch
            {
                null => "初始化游戏登陆数据时失败 error:role mgr!",
                -10 => "你已经被游戏管理员禁止登陆",
                _ => "初始化游戏登陆数据时失败 :" + role.RoleID,
            }));
            return;
        }
        GameInstance.Game.CurrentSession.roleData = role;
        GameInstance.Game.TimeSynchronization();
        Global.LoadSystemSettings();
        Global.SVLoadAutoFightSettings();
        Global.SVLoadOtherSetting();
    }
}
