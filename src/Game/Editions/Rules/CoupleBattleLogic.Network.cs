/*
 * Sends the commands of the couple battle to the server and turns the answers into calls of the
 * handlers that the open panel has set. Request methods go through SendRequest, which prefixes the
 * role id and can show the waiting display. Respond methods decode either a result code, through
 * HandleResult, or a list of text fields, through ReadFields; both helpers hide the waiting
 * display first. Negative codes end in DealErrorCode, which looks up a text by position, so the
 * error constants and RefusalTextIds must stay in step.
 */
namespace Dawnmere.Game;

// Requests for the couple battle. The scripts pass the server's answers to the handlers here.
public sealed partial class CoupleBattleLogic
{
    /// <summary>
    /// Result codes: 0 or more is success, a negative code is a refusal. Code c uses entry -c - 1
    /// of RefusalTextIds, so -1 shows text 710028 and -30, the last entry, shows 710050. A new code
    /// needs its text appended at the matching position; inserting one in the middle would shift
    /// the texts of all later codes. Codes below -30 show an empty hint.
    /// </summary>
    public const int Error_Battle_Success = 0;
    public const int Error_Battle_Self_Busy = -1;
    public const int Error_Battle_Other_Busy = -2;
    public const int Error_Battle_Not_Married = -3;
    public const int Error_Battle_KF_Server = -4;
    public const int Error_Battle_Cfg = -5;
    public const int Error_Battle_Time_Limit = -6;
    public const int Error_Battle_OffLine = -7;
    public const int Error_Battle_Dead = -8;
    public const int Error_Battle_Other_Dead = -9;
    public const int Error_Battle_Ready = -10;
    public const int Error_Battle_Other_No_Ready = -11;
    public const int Error_Battle_Matching = -12;
    public const int Error_Battle_Self_No_Ready = -13;
    public const int Error_Battle_Game_No_End = -14;
    public const int Error_Battle_Game_Start = -15;
    public const int Error_Battle_No_Couple = -16;
    public const int Error_Battle_InviteCD = -17;
    public const int Error_Battle_Op_Deny = -18;
    public const int Error_Battle_Game_Begin = -19;
    public const int Error_Battle_Have_Get = -20;
    public const int Error_Battle_Have_Bag_Full = -21;
    public const int Error_Battle_Scene_Err = -22;
    public const int Error_Battle_Map_Err = -23;
    public const int Error_Battle_Op_Deney = -24;
    public const int Error_Battle_Skill_CD = -25;
    public const int Error_Battle_Score = -26;
    public const int Error_Battle_Refuse = -27;
    public const int Error_Battle_MathingFail = -28;
    public const int Eroor_Battle_GongNengNotOpen = -29;
    public const int Eroor_Battle_Time_Expired = -30;

    /// <summary>Text ids of the refusals, for codes from -1 downwards.</summary>
    private static readonly int[] RefusalTextIds =
    [
        710028, 710029, 710030, 2330040, 100029, 101003, 710018, 710031, 710032, 710033, 710034, 611065, 710035, 710036, 710037, 710038,
            710039, 2330036, 710040, 2320045, 2200061, 710041, 710041, 2200063, 710042, 710043, 710047, 611131, 710049, 710050,
    ];

    public void CMD_SPR_MARRY_BATTLE_INVITE_Request() => SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_INVITE, waits: true);

    public void CMD_SPR_MARRY_BATTLE_INVITE_NOTIFY_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_INVITE_NOTIFY, waits: true);

    /// <summary>Answers an invitation. State 0 accepts it and also opens the panel.</summary>
    public void CMD_SPR_MARRY_BATTLE_INVITE_REPLY_Request(int state)
    {
        // The panel opens at once, before the server has answered; a refusal is shown later by the
        // respond handler. Any other state only sends the reply.
        if (state == 0) PlayZone.ShowUI_Proxy(SaverinUI.CoupleBattle, false, -1, ShowUIOpenType.AutoFindNpcOpen);
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_INVITE_REPLY, waits: true, state);
    }

    public void CMD_SPR_MARRY_BATTLE_SET_READY_Request(int state)
    {
        OBDebug.Log("CMD_SPR_MARRY_BATTLE_SET_READY  " + state);
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_SET_READY, waits: true, state);
    }

    public void CMD_SPR_MARRY_BATTLE_SET_MATCH_Request(int state) =>
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_SET_MATCH, waits: true, state);

    /// <summary>
    /// Sent without the waiting display, so the player can go on while the answer is under way.
    /// </summary>
    public void CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE, waits: false);

    public void CMD_SPR_MARRY_BATTLE_MATCH_RESULT_Respust() =>
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_MATCH_RESULT, waits: false);

    public void CMD_SPR_MARRY_BATTLE_ENTER_BATTLE_COPY_Respust() =>
        SendRequest(TCPGameServerCmds.CMD_SPR_MARRY_BATTLE_ENTER_BATTLE_COPY, waits: false);

    public void CMD_SRP_GET_COUPLEBATTLE_RANKINFO_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_RANKINFO, waits: true);

    public void CMD_SRP_GET_COUPLEBATTLE_ROLEDATA_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_ROLEDATA, waits: true);

    public void CMD_SRP_GET_COUPLEBATTLE_REPORT_Request() => SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_REPORT, waits: true);

    public void CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD, waits: true);

    public void CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_STATE_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_STATE, waits: true);

    public void CMD_SPR_GET_COUPLEBATTLE_INFO_Request() => SendRequest(TCPGameServerCmds.CMD_SPR_GET_COUPLEBATTLE_INFO, waits: false);

    public void CMD_SRP_GET_COUPLEBATTLE_SCORE_Request() => SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_SCORE, waits: false);

    public void CMD_SRP_GET_COUPLEBATTLE_BUFFERICON_Request() =>
        SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_BUFFERICON, waits: false);

    public void CMD_SRP_GET_COUPLEBATTLE_BUFFER_Request() => SendRequest(TCPGameServerCmds.CMD_SRP_GET_COUPLEBATTLE_BUFFER, waits: false);

    /// <summary>
    /// The skill id follows the role id in the message; a refusal, such as one for a cooldown,
    /// comes back as a result code.
    /// </summary>
    public void CMD_SRP_USE_COUPLEBATTLE_SKILL_Request(int id) =>
        SendRequest(TCPGameServerCmds.CMD_SRP_USE_COUPLEBATTLE_SKILL, waits: false, id);

    /// <summary>
    /// The returned success flag is dropped: only a refusal has a visible effect here, through the
    /// hint that HandleResult shows.
    /// </summary>
    public void CMD_SPR_MARRY_BATTLE_INVITE_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SPR_MARRY_BATTLE_INVITE_NOTIFY_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SPR_MARRY_BATTLE_INVITE_REPLY_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SPR_MARRY_BATTLE_SET_READY_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SPR_MARRY_BATTLE_SET_MATCH_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE_Respond(SVSocketConnectEventArgs e)
    {
        // The pattern needs at least three fields and ignores further ones. A shorter or missing
        // answer leaves the panel as it is. The time is converted to 64 bits, the other two values
        // to 32.
        if (ReadFields(e) is [var state, var other, var time, ..])
            NotifyCoupleBattleStateHandler?.Invoke(Global.SafeConvertToInt32(state), Global.SafeConvertToInt32(other),
                Global.SafeConvertToInt64(time));
    }

    public void CMD_SPR_MARRY_BATTLE_MATCH_RESULT_Respond(SVSocketConnectEventArgs e)
    {
        Super.HideNetWaiting();
        OBDebug.Log("匹配成功");
    }

    public void CMD_SPR_MARRY_BATTLE_ENTER_BATTLE_COPY_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SRP_GET_COUPLEBATTLE_RANKINFO_Respond(SVSocketConnectEventArgs e) => Super.HideNetWaiting();

    public void CMD_SRP_GET_COUPLEBATTLE_ROLEDATA_Respond(SVSocketConnectEventArgs e) => Super.HideNetWaiting();

    public void CMD_SRP_GET_COUPLEBATTLE_REPORT_Respond(SVSocketConnectEventArgs e) => Super.HideNetWaiting();

    public void CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_Respond(SVSocketConnectEventArgs e)
    {
        // The panel hears of the reward only on a result of 0 or more; a refusal or an unreadable
        // answer does not reach its handler.
        if (HandleResult(e)) NotifyLingQuSuccessHandler?.Invoke();
    }

    /// <summary>
    /// Shares NotifyMonsters with the battle info answer, so both reach the same panel handler as
    /// two integers.
    /// </summary>
    public void CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_STATE_Respond(SVSocketConnectEventArgs e) => NotifyMonsters(e);

    public void CMD_SPR_GET_COUPLEBATTLE_INFO_Respond(SVSocketConnectEventArgs e) => NotifyMonsters(e);

    public void CMD_SRP_GET_COUPLEBATTLE_SCORE_Respond(SVSocketConnectEventArgs e)
    {
        Super.HideNetWaiting();
        NotifyCoupleBattleScoreHandler?.Invoke(e.GetObject<int>());
    }

    public void CMD_SRP_GET_COUPLEBATTLE_BUFFERICON_Respond(SVSocketConnectEventArgs e) => Super.HideNetWaiting();

    public void CMD_SRP_GET_COUPLEBATTLE_BUFFER_Respond(SVSocketConnectEventArgs e)
    {
        // Does not touch the waiting display, which the matching request does not show either. An
        // answer without a dictionary is dropped.
        if (e.GetObject<Dictionary<int, long>>() is { } states) NotifyBufferInfoHandler?.Invoke(states);
    }

    public void CMD_SRP_USE_COUPLEBATTLE_SKILL_Respond(SVSocketConnectEventArgs e) => HandleResult(e);

    public void CMD_SPR_NOTIFY_COUPLEBATTLE_SKILL_Respond(SVSocketConnectEventArgs e)
    {
        // The first field is passed on as text, and only the next two are converted to numbers.
        // With fewer than three fields nothing is shown.
        if (ReadFields(e) is [var text, var first, var second, ..])
            NotifySkillInfoTextHandler?.Invoke(text, Global.SafeConvertToInt32(first), Global.SafeConvertToInt32(second));
    }

    /// <summary>Shows why the server has refused a request.</summary>
    public void DealErrorCode(int errorCode) =>
        Super.HintMainText(errorCode < 0 && errorCode >= -RefusalTextIds.Length ? LangVO.GetContent(RefusalTextIds[-errorCode - 1]) : "");

    private static void SendRequest(TCPGameServerCmds command, bool waits, int? value = null)
    {
        // Must come before the waiting display is shown: no message leaves outside the game, so no
        // answer would come to hide it. It also precedes the use of roleData, which is assumed to
        // exist from here on.
        if (!Global.Data.PlayGame)
            return;
        if (waits) Super.ShowNetWaiting();
        var role = Global.Data.roleData!.RoleID;
        // Fields are separated by a colon. For role 1234, no value gives "1234" and state 0 gives
        // "1234:0"; the test is for null, because 0 is a real value.
        GameInstance.Game.Send(command, value == null ? $"{role}" : $"{role}:{value}", inWorld: true);
    }

    private static string[] ReadFields(SVSocketConnectEventArgs e)
    {
        // Hidden before the fields are looked at, so even a malformed answer ends the waiting.
        Super.HideNetWaiting();
        // A missing list becomes an empty one, which fails the callers' patterns and so needs no
        // null check there.
        return e.SVFields ?? [];
    }

    private bool HandleResult(SVSocketConnectEventArgs e)
    {
        Super.HideNetWaiting();
        // An unreadable result does not count as success.
        var result = e.GetObject<int?>();
        // Comparisons with null are false, so an unreadable result shows no hint and also returns
        // false below. A result of -3 shows text 710030 and returns false.
        if (result < 0) DealErrorCode(result.Value);
        return result >= 0;
    }

    private void NotifyMonsters(SVSocketConnectEventArgs e)
    {
        // Two fields are enough; more are ignored, and with fewer the handler is not called.
        if (ReadFields(e) is [var first, var second, ..])
            NotifyCoupleBattleMonstersHandler?.Invoke(Global.SafeConvertToInt32(first), Global.SafeConvertToInt32(second));
    }
}
