using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What the leader does where a way ends.
public partial class GScene
{
    private const int TalkDistance = 300, EndOfWalk = 1000173;

    /// <summary>Does it, if the leader is there already; tells whether it is done.</summary>
    public bool ProcessExtAction(ExtActionTypes extAction)
    {
        var data = Global.Data;
        switch (extAction)
        {
            case ExtActionTypes.EXTACTION_NPCDLG:
                return Talk(data.TargetNpcID);
            case ExtActionTypes.EXTACTION_KILLMONSTER:
                if (Leader is not { LockObject: null }) return true;
                if (ObjectsManager.GetGSpriteByMinDistance(data.TargetNpcID) is { } foe) SelectSprite(foe);
                StartAutoFight(data.TargetNpcID, false);
                return true;
            case ExtActionTypes.EXTACTION_ATTACKENEMY or ExtActionTypes.EXACTION_MapAutoFight:
                StartAutoFight(-1, false);
                return true;
            case ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP:
                (EnablePickUp, data.StandBegainTick) = (false, Global.GetCorrectLocalTime());
                return true;
            case ExtActionTypes.EXTACTION_GETGOODSPACK:
                GameInstance.Game.SpriteNotifyGetGoodsPack();
                return true;
            case ExtActionTypes.EXTACTION_CAIJI:
                if ((ObjectsManager.FindSprite(FirstNpc + data.TargetNpcID) ?? ObjectsManager.FindSpriteByExtensionID(data.TargetNpcID)) is { } herb) Notify(herb);
                return true;
            case ExtActionTypes.EXTACTION_CAIJIMonster:
                if (ObjectsManager.GetGSpriteByMinDistance(data.TargetMonsterID) is { } ore) Notify(ore);
                else OBDebug.LogError("采集怪物没找到GSprite！");
                return true;
            case ExtActionTypes.EXTACTION_XUNBAO:
                data.CBTState = CangBaoTuState.DaoDa;
                PlayZone.EndMoveXunBao_Proxy();
                return true;
            case ExtActionTypes.EXACTION_TARGETUI:
                return ConfigFunctionWord.ExecCmd(data.AutoRoadTargetUICmd);
            case ExtActionTypes.EXACTION_YeWaiCaiKuang:
                data.RefreshYWCKData();
                return true;
            case ExtActionTypes.EXACTION_Event:
                UIEventCenter.Instance.Execute(EndOfWalk, []);
                return true;
            default:
                return true;
        }
    }

    /// <summary>What a villager says when spoken to.</summary>
    public static void PlayNPCTalk(int npcID)
    {
        if (ConfigNPCs.GetNPCTalkSoundByID(npcID) is { Length: > 0 } sound) KyAudioManager.Instance.PlayNPCTalkSound(sound);
    }

    private bool Talk(int npcID)
    {
        var place = ObjectsManager.FindSprite(FirstNpc + npcID)?.Coordinate ?? Global.GetNPCPointByID(MapCode, npcID);
        if (Leader is not { } leader || !Global.InCircle(place, leader.Coordinate, TalkDistance))
            return false;
        Speak(leader, npcID, place);
        return true;
    }

    private void Speak(GSprite leader, int npcID, Point place)
    {
        StopHere(leader);
        if (CalcDirection(leader.Coordinate, place) is var direction && direction != leader.Direction) InstantStand(direction);
        leader.Rotation = Global.FromToRotation(leader.Coordinate, place, leader.Rotation);
        PlayNPCTalk(npcID);
        LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs
        { RoleID = FirstNpc + npcID, SpriteType = GSpriteTypes.NPC, ShowDlg = true, ExtensionID = npcID, TaskID = Global.Data.WaitingNpcDialogTaskID });
        Global.Data.WaitingNpcDialogTaskID = 0;
    }

    /// <summary>Tells that somebody was clicked, or is treated as if.</summary>
    private void Notify(GSprite sprite) => LeftButtonClickOnSprite?.Invoke(this, About(sprite));
}
