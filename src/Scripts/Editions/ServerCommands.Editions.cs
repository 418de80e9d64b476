using static Dawnmere.Scripts.Net.ServerCommand;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Scripts.Net;

// Treasure hunts and couple battles. Only servers of other editions send these commands.
internal static partial class ServerCommands
{
    private static ServerCommand[] OtherEditions =>
    [
        Raw(CMD_SPR_DUOBAO_GETINFO, TreasureHunt.CMD_SPR_DUOBAO_GETINFO_Respond),
        Raw(CMD_SPR_DUOBAO_ENTERMAP, TreasureHunt.CMD_SPR_DUOBAO_ENTERMAP_Respond),
        Raw(CMD_SPR_DUOBAO_EXP_NOTIFY, TreasureHunt.CMD_SPR_DUOBAO_EXP_NOTIFY_Respond),
        Raw(CMD_SPR_DUOBAO_BOX_CHANGE, TreasureHunt.CMD_SPR_DUOBAO_BOX_CHANGE_Respond),
        Raw(CMD_SPR_DUOBAO_END_NOTIFY, TreasureHunt.CMD_SPR_DUOBAO_END_NOTIFY_Respond),
        Raw(CMD_SPR_DUOBAO_BESTBOX_POINT, TreasureHunt.CMD_SPR_DUOBAO_BESTBOX_POINT_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_INVITE, Couples.CMD_SPR_MARRY_BATTLE_INVITE_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_INVITE_NOTIFY, Couples.CMD_SPR_MARRY_BATTLE_INVITE_NOTIFY_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_INVITE_REPLY, Couples.CMD_SPR_MARRY_BATTLE_INVITE_REPLY_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_SET_READY, Couples.CMD_SPR_MARRY_BATTLE_SET_READY_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_SET_MATCH, Couples.CMD_SPR_MARRY_BATTLE_SET_MATCH_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE, Couples.CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_MATCH_RESULT, Couples.CMD_SPR_MARRY_BATTLE_MATCH_RESULT_Respond),
        Raw(CMD_SPR_MARRY_BATTLE_ENTER_BATTLE_COPY, Couples.CMD_SPR_MARRY_BATTLE_ENTER_BATTLE_COPY_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_RANKINFO, Couples.CMD_SRP_GET_COUPLEBATTLE_RANKINFO_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_ROLEDATA, Couples.CMD_SRP_GET_COUPLEBATTLE_ROLEDATA_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_REPORT, Couples.CMD_SRP_GET_COUPLEBATTLE_REPORT_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_RANKAWARD, Couples.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_STATE, Couples.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_STATE_Respond),
        Raw(CMD_SPR_GET_COUPLEBATTLE_INFO, Couples.CMD_SPR_GET_COUPLEBATTLE_INFO_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_SCORE, Couples.CMD_SRP_GET_COUPLEBATTLE_SCORE_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_BUFFERICON, Couples.CMD_SRP_GET_COUPLEBATTLE_BUFFERICON_Respond),
        Raw(CMD_SRP_GET_COUPLEBATTLE_BUFFER, Couples.CMD_SRP_GET_COUPLEBATTLE_BUFFER_Respond),
        Raw(CMD_SRP_USE_COUPLEBATTLE_SKILL, Couples.CMD_SRP_USE_COUPLEBATTLE_SKILL_Respond),
        Raw(CMD_SPR_NOTIFY_COUPLEBATTLE_SKILL, Couples.CMD_SPR_NOTIFY_COUPLEBATTLE_SKILL_Respond),
    ];

    private static RaidersLostVaultLogic TreasureHunt => RaidersLostVaultLogic.Instance;

    private static CoupleBattleLogic Couples => CoupleBattleLogic.Instance;
}
