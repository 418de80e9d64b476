namespace ZaVidaRideva.GameEngine.Network;

// Changes to another map. The player may have to agree first.
public partial class TCPGame
{
    /// <summary>Goes through a portal, or without one directly to a position on another map.</summary>
    public void SpriteMapConversion(int teleportID, int toMapCode, int toMapX, int toMapY, int toDirection)
    {
        // The world freezes until the server answers, so freeze it only if the request was sent.
        var request = new SCMapChange(RoleID, teleportID, toMapCode, toMapX, toMapY, toDirection, 0);
        if (Send(TCPGameServerCmds.CMD_SPR_MAPCHANGE, request, inWorld: true))
            PlayZone.MapTransition.BeginRequest(Global.GetLang("正在切换地图，请稍候..."));
    }

    /// <summary>Moves the character to another map.</summary>
    public void SpriteGotToMap(int mapCode, Action? before = null, Action? after = null) =>
        ConfirmAndTravel(mapCode, () => SpriteGotToMapContinue(mapCode), before, after);

    public void SpriteGotToMapContinue(int mapCode)
    {
        Global.Data.GameScene?.AttackController.Cancel();
        Global.Data.ChuanSongGo = true;
        Send(TCPGameServerCmds.CMD_SPR_GOTOMAP, TcpTools.Append(RoleID, mapCode));
    }

    /// <summary>Moves the character to a monster.</summary>
    public void SpriteTransportToMonster(int mapCode, int monsterID, Action? before = null, Action? after = null) =>
        ConfirmAndTravel(mapCode, () => SpriteTransportToMonsterContinue(mapCode, monsterID), before, after);

    public void SpriteTransportToMonsterContinue(int mapCode, int monsterID)
    {
        if (SendInWorld(TCPGameServerCmds.CMD_SPR_FINDMONSTERTRANSPORT, RoleID, mapCode, monsterID))
            Global.Data.ChuanSongGo = true;
    }

    /// <summary>Enters a dungeon. The player is asked first if its map must be downloaded or if his bag is full.</summary>
    public void SpriteEnterFuBen(int fuBenID, int needJiangLi)
    {
        if (!CurrentSession.PlayGame || PlayZone.OnPreChangeMap_Proxy(-1, 0))
            return;
        var mapCode = ConfigFuBen.GetFuMapCodeByFBID(fuBenID);
        if (DownLoadUtils.NeedTipForDownLoadMap(mapCode))
        {
            Super.HideNetWaiting();
            DownLoadUtils.ShowMsgBox(mapCode, agreed =>
            {
                if (agreed)
                    EnterFuBen(fuBenID, needJiangLi);
            });
        }
        else if (!Super.ShowBagFullTip(mapCode, ContinueIfBagIgnored(() => EnterFuBen(fuBenID, needJiangLi))))
            EnterFuBen(fuBenID, needJiangLi);
    }

    public void EnterFuBen(int fuBenID, int jiangLi)
    {
        if (Send(TCPGameServerCmds.CMD_SPR_ENTERFUBEN, TcpTools.Append(RoleID, fuBenID, jiangLi), inWorld: true))
            PlayZone.MapTransition.BeginRequest();
    }

    /// <summary>Enters the dungeon of a task: the one in which its monster is, otherwise one that the server creates for the
    /// task.</summary>
    public void SpriteEnterTaskFuBen(int taskID)
    {
        if (!CurrentSession.PlayGame)
            return;
        if (FindTaskDungeon(taskID) is > 0 and var fuBen)
            SpriteEnterFuBen(fuBen, 0);
        else
            Send(TCPGameServerCmds.CMD_SPR_ENTERTASKFUBEN, TcpTools.Append(RoleID, taskID));
    }

    public void RequestEnterShiMuMiZhen() => SendInWorld(TCPGameServerCmds.CMD_SPR_SMMZ_ENTER, RoleID);

    public void RequestShiMuMiZhenActivityInfo() => SendInWorld(TCPGameServerCmds.CMD_SPR_SMMZ_ACINFO, RoleID);

    private void ConfirmAndTravel(int mapCode, Action send, Action? before, Action? after)
    {
        if (CurrentSession.roleData?.SpecialTitleID > 0)
        {
            Super.HintMainText(Global.GetLang("现在不能传送"));
            return;
        }
        if (!CurrentSession.PlayGame || PlayZone.BaiTanState_Proxy() || Super.ShowBagFullTip(mapCode, ContinueIfBagIgnored(send)))
            return;
        if (!Global.CheckShowTipByExitMap(mapCode, Travel))
            Travel();

        void Travel()
        {
            before?.Invoke();
            send();
            after?.Invoke();
        }
    }

    /// <summary>Returns the callback for the question about a full bag. It runs the action if the player ignores the question, unless
    /// another change of map has begun.</summary>
    private static Action<int> ContinueIfBagIgnored(Action action) => choice =>
    {
        if (choice == 1 && !Global.Data.WaitingForMapChange)
            action();
    };

    private static int FindTaskDungeon(int taskID)
    {
        const int KillMonster = 1;
        if (ConfigTasks.GetTaskXmlNodeByID(taskID) is not { TargetType1: KillMonster } task ||
            ConfigMonsters.GetMonsterXmlNodeByID(task.TargetNPC1) is not { } monster ||
            ConfigSettings.GetSettingMapVOByCode(monster.MapCode) is not { MapType: not (4 or 1012 or 1013) } map)
            return 0;
        return ConfigFuBen.GetFuBenIdByMapCode(map.Code);
    }
}
