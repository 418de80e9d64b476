using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Dawnmere.Game;

// Messages of the server while the player selects a character.
public sealed partial class RoleManager
{
    private const int MustQueueCode = -1, LoggedOutCode = -2, NameTakenCode = -4;
    private const int KickedOutTextId = 449;

    private void OnCommand(SVSocketConnectEventArgs e)
    {
        var fields = e.SVFields ?? [];
        switch ((TCPGameServerCmds)e.CmdID)
        {
            case TCPGameServerCmds.CMD_ROLE_LIST:
                if (fields.Length > 1 && int.TryParse(fields[0], CultureInfo.InvariantCulture, out var code)) OnOldRoleList(code);
                else LoginFlow.EndRequest();
                break;
            case TCPGameServerCmds.CMD_ROLE_LIST_NEW:
                OnRoleList(e.GetObject<RoleList4Selector>());
                break;
            case TCPGameServerCmds.CMD_CREATE_ROLE:
                OnRoleCreated(e.GetObject<S2C_CMD_CREATE_ROLE>());
                break;
            case TCPGameServerCmds.CMD_REMOVE_ROLE when fields is [var id, ..]:
                RunOnSelector(panel => panel.RemoveRole(id));
                break;
            case TCPGameServerCmds.CMD_PREREMOVE_ROLE when fields is [var id, ..]:
                RunOnSelector(panel => panel.UnRemoveRole(id, fields.Length > 1 ? fields[1] : ""));
                break;
            case TCPGameServerCmds.CMD_UNREMOVE_ROLE when fields is [var id, ..]:
                RunOnSelector(panel => panel.CancelUnRemoveRole(id));
                break;
            case TCPGameServerCmds.CMD_SPR_GETROLEUSINGGOODSDATALIST:
                var record = e.GetObject<RoleData4Selector>();
                RunOnSelector(panel => panel.StartTask(panel.GetRoleUsingGoodsDataList(record, 0)));
                break;
            case TCPGameServerCmds.CMD_SPR_CHANGEROLENAME when HasFields(e, fields, 3):
                LoginFlow.EndRequest();
                var result = Global.SafeConvertToInt32(fields[2]);
                RunOnSelector(panel => panel.ChangeName(Global.SafeConvertToInt32(fields[0]), fields[1], result));
                if (result > 0) UIManager.Instance.CloseUIById(UIDefine.eRoleChangeNamePart);
                break;
            case TCPGameServerCmds.CMD_SPR_LOGIN_WAITING_INFO when HasFields(e, fields, 2):
                OnQueuePosition(Global.SafeConvertToInt32(fields[0]), Global.SafeConvertToInt32(fields[1]));
                break;
            case TCPGameServerCmds.CMD_GETRANDOMNAME when fields is [_, var name, ..]:
                UIManager.Instance.Execute<RoleCreator>(panel => panel?.SetRoleName(name));
                break;
            case TCPGameServerCmds.CMD_SPR_QUERY_CANUSE_INVITECODE:
                UIManager.Instance.Execute<InviteActivityMessageBoxPart>(panel => panel?.Recv(e));
                break;
            case TCPGameServerCmds.CMD_SPR_GVOICE_SCENE_DATA:
                if (e.GetObject<GVoiceSceneData>() is { } voice)
                {
                    Global.VoiceAPP_ID = voice.SDKGameID ?? "";
                    Global.VoiceAPP_Key = voice.SDKKey ?? "";
                }
                break;
            case TCPGameServerCmds.CMD_INIT_GAME:
                OnRoleData(e.GetObject<RoleData>());
                break;
            case TCPGameServerCmds.CMD_SYNC_TIME:
                OnServerTime(fields);
                break;
        }
    }

    private static void RunOnSelector(Action<RoleSelector> action)
    {
        if (UIManager.Instance.TryGetUI<RoleSelector>(out var panel)) action(panel);
    }

    private static bool HasFields(SVSocketConnectEventArgs e, string[] fields, int count)
    {
        if (fields.Length >= count)
            return true;
        OBDebug.LogError(StringUtil.substitute(Global.GetLang("命令参数个数错误: {0}, 命令: {1}"), fields.Length, (TCPGameServerCmds)e.CmdID));
        return false;
    }

    private void OnOldRoleList(int code)
    {
        if (code < 0) OnRoleListRefused(code);
        else ShowRoles();
    }

    private void OnRoleList(RoleList4Selector? list)
    {
        if (list == null)
        {
            LoginFlow.Fail(Global.GetLang("服务器返回角色列表异常"));
            return;
        }
        if (list.retCode < 1)
        {
            OnRoleListRefused(list.retCode);
            return;
        }
        Global.ClearStaticData();
        IsVerifyInviteCode = list.IsVerifyInviteCode;
        // The server sends the complete list again after the queue.
        mRoleDatas.Clear();
        ParseRoleList(list.roleSelectorList);
        ShowRoles();
    }

    private void OnRoleListRefused(int code)
    {
        UIEventCenter.Instance.Execute(EventType.LoginResult, false);
        if (code == MustQueueCode)
        {
            LoginFlow.EndRequest();
            ShowWaitingQueue();
        }
        else if (code == LoggedOutCode)
            ClosedBySDK();
        else
            LoginFlow.Fail(Global.GetLang("进入游戏失败:") + code);
    }

    private void ShowRoles()
    {
        LoginFlow.EndRequest();
        UIManager.Instance.CloseUIById(UIDefine.eWaitingQueue);
        UIEventCenter.Instance.Execute(EventType.LoginResult, true);
        UIManager.Instance.CloseUIById(UIDefine.UserLogin);
        if (mRoleDatas.Count == 0)
        {
            ShowCreateRolePanel(1);
            return;
        }
        UIManager.Instance.CloseUIById(UIDefine.eRoleCreator);
        if (UIManager.Instance.TryGetUI<RoleSelector>(out var open))
        {
            open.Show3DObjects();
            Fill(open);
        }
        else
            UIManager.Instance.OpenUIByAction<RoleSelector>((int)UIDefine.eRoleSelector, Fill);

        static void Fill(RoleSelector? panel)
        {
            panel?.ReInit();
            panel?.OnRoleListChange(true);
        }
    }

    private static void OnQueuePosition(int ahead, int seconds)
    {
        if (!UIManager.Instance.TryGetUI<WaitingQueue>(out var queue))
            return;
        if (ahead < 1) queue.Close();
        else queue.RefreshWaitingQueue(ahead, seconds);
    }

    /// <summary>A new character enters the world at once.</summary>
    private void OnRoleCreated(S2C_CMD_CREATE_ROLE? answer)
    {
        if (answer is { Err: > 0 })
        {
            ParseRoleList(answer);
            var session = GameInstance.Game.CurrentSession;
            var role = mRoleDatas[^1];
            session.RoleID = role.roleID;
            session.RoleSex = role.sex;
            session.RoleName = role.name;
            LoginFlow.EnterWorld();
            PlatSDKMgr.OnCreateRole(PlatSDKMgr._lastCreateRole, Global.GetTimeStamp().ToString(CultureInfo.InvariantCulture));
        }
        else
        {
            LoginFlow.EndRequest();
            var isNameTaken = answer is { Err: NameTakenCode };
            if (UIManager.Instance.TryGetUI<RoleCreator>(out var creator))
            {
                creator.PlayAginAnim();
                if (isNameTaken && creator.TryAnotherName())
                    return;
            }
            // Select the name, so that the next letters replace it.
            ShowMessage(GetRefusalText(answer), isNameTaken ? () => creator?.textBox1.Focus() : null);
            // The character may exist nevertheless. Then the list shows him.
            if (answer is null or { Err: 0 }) GameInstance.Game.GetRoleList(Global.Data.GameServerID);
        }
    }

    private static string GetRefusalText(S2C_CMD_CREATE_ROLE? answer) => answer?.Err switch
    {
        null or 0 => Global.GetLang("服务器没有回应，请再试一次"),
        -1001 => Global.GetLang("不可创建其他服务器的角色"),
        -7 => answer.LeftTime < 1 ? Global.GetLang("创建角色过于频繁,请等待后再试!")
            : string.Format(Global.GetLang("创建角色过于频繁,请等待{0}后再试!"), Global.GetTimeStrBySecEx(answer.LeftTime)),
        -5 => Global.GetLang("创建角色失败, 名字长度太长, 请换个名称后创建"),
        -3 => Global.GetLang("创建角色失败, 名字包含特殊字符, 请换个名称后创建"),
        -2 when UserLogin.IsWorldUnsaved() => Global.GetLang(UserLogin.FullDiskText),
        -2 => Global.GetLang("创建角色失败, 服务器暂时禁止创建角色,请稍候再试"),
        { } code when code != NameTakenCode
            && ServerErrorCodeVO.TryGetResult((int)TCPGameServerCmds.CMD_CREATE_ROLE, code, out var text) => text,
        _ => Global.GetLang("创建角色失败, 角色名称已经存在, 请换个名称后创建"),
    };

    private void OnRoleData(RoleData? role)
    {
        Global.g_nLoginTime = (long)Math.Ceiling(GameTime.RealTime * 1000);
        if (role is { RoleID: -70 or -60 })
        {
            UIGlobal.BackLogin = true;
            LoginFlow.Fail(role.RoleID == -70 ? LangVO.GetContent(KickedOutTextId) : GetRefusalText(role));
            return;
        }
        if (!IsPlayable(role))
        {
            LoginFlow.EndRequest();
            ShowMessage(GetRefusalText(role));
        }
        else
        {
            KuaFuLoginManager.OnChangeServerComplete();
            GameInstance.Game.CurrentSession.roleData = role;
            GameInstance.Game.TimeSynchronization();
            Global.GetUsingGoodsDataList();
            Global.InitGoodsDataListZhanLi();
        }
        if (role == null)
            return;
        PlayZone.InitCookies();
        Global.SVLoadOtherSetting();
        TunnelManager.Instance.UseSingle(TunnelIds.RoleLoaded);
        Global.Data.CurrentCopyTeamData = null;
    }

    /// <summary>Whether the server has sent a character that this program supports. An id below 0 is an error. A newer server may have more
    /// occupations.</summary>
    public static bool IsPlayable([NotNullWhen(true)] RoleData? role) => role is { RoleID: >= 0 } &&
        (uint)role.Occupation < Global.BaseSkillIDs.Length && (uint)ViceOccUtils.GetOtherRoleOcc(role) < Global.BaseSkillIDs.Length;

    private static string GetRefusalText(RoleData? role) => role?.RoleID switch
    {
        null => Global.GetLang("初始化游戏登陆数据时失败 error:role mgr!"),
        -80 => Global.GetLang("您的账号存在异常交易行为，已被管理人员封停，如有疑问可联系客服咨询"),
        -50 => string.Format(Global.GetLang("系统检测您的角色使用外挂,已被系统封号, 离解封还剩余: {0} 分钟"), role.BodyCode / 60),
        -30 => Global.GetLang("二级密码尚未验证"),
        -20 => string.Format(Global.GetLang("系统检测您的角色使用加速,已被系统封号, 离解封还剩余: {0} 分钟"), role.BodyCode / 60),
        -10 => Global.GetLang("你已经被游戏管理员禁止登陆"),
        _ => Global.GetLang("初始化游戏登陆数据时失败 :") + role.RoleID,
    };

    /// <summary>Starts using the server's clock.</summary>
    private void OnServerTime(string[] fields)
    {
        if (!TimeManager.ApplyServerTime(fields))
        {
            LoginFlow.Fail(GetRefusalText(default(RoleData)));
            return;
        }
        // The old cooldowns belong to the previous character. Reset them now, because new ones end at times of the server's clock.
        CooldownManager.ResetForNewRole();
        GongnengYugaoMgr.UpdateIcons(true);
        Super.OnExitRoleManagerEnterGame();
    }
}
