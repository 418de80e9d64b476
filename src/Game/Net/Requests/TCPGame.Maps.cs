namespace ZaVidaRideva.GameEngine.Network;

// Ways to other maps. The player may have to agree first; then the request goes out with the answer.
public partial class TCPGame
{
    /// <summary>Goes through a teleport, or without one straight to a place of another map.</summary>
    public void SpriteMapConversion(int teleportID, int toMapCode, int toMapX, int toMapY, int toDirection)
    {
        // The world stands still until the answer comes, so only a request that is on its way may stop it.
        if (!Send(TCPGameServerCmds.CMD_SPR_MAPCHANGE, new SCMapChange(RoleID, teleportID, toMapCode, toMapX, toMapY, toDirection, 0), inWorld: true))
            return;
        PlayZone.MapTransition.BeginRequest(Global.GetLang("正在切换地图，请稍候..."));
    }

    /// <summary>Travels to a map at once.</summary>
    public void SpriteGotToMap(int mapCode, Action? before = null, Action? after = null) =>
        ConfirmAndTravel(mapCode, () => SpriteGotToMapContinue(mapCode), before, after);

    public void SpriteGotToMapContinue(int mapCode)
    {
        Global.Data.GameScene?.AttackController.Cancel();
        Global.Data.ChuanSongGo = true;
        Send(TCPGameServerCmds.CMD_SPR_GOTOMAP, TcpTools.Append(RoleID, mapCode));
    }

    /// <summary>Travels to where a monster is.</summary>
    public void SpriteTransportToMonster(int mapCode, int monsterID, Action? before = null, Action? after = null) =>
        ConfirmAndTravel(mapCode, () => SpriteTransportToMonsterContinue(mapCode, monsterID), before, after);

    public void SpriteTransportToMonsterContinue(int mapCode, int monsterID)
    {
        if (SendInWorld(TCPGameServerCmds.CMD_SPR_FINDMONSTERTRANSPORT, RoleID, mapCode, monsterID))
            Global.Data.ChuanSongGo = true;
    }

    /// <summary>Enters a dungeon. A map that is missing here may be fetched first, and a full bag is pointed out.</summary>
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
        if (Send(TCPGameServerCmds.CMD_SPR_ENTERFUBEN, TcpTools.Append(RoleID, fuBenID, jiangLi), inWorld: true)) PlayZone.MapTransition.BeginRequest();
    }

    /// <summary>Enters the dungeon of a task: an ordinary one when its monster lives there, else one made for the task.</summary>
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
        if (!Global.CheckShowTipByExitMap(mapCode, Go))
            Go();

        void Go()
        {
            before?.Invoke();
            send();
            after?.Invoke();
        }
    }

    /// <summary>Asked to tidy the bag first, the player would rather go. A question that ends because he is taken elsewhere has no answer.</summary>
    private static Action<int> ContinueIfBagIgnored(Action go) => choice =>
    {
        if (choice == 1 && !Global.Data.WaitingForMapChange)
            go();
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
